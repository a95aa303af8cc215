#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <utility>

// Texts as a reader sees them: an accent belongs to its letter, and a whole family of emoji is one. Places are bytes.
namespace engine {

std::size_t NextLetter(std::string_view text, std::size_t from);
std::size_t PreviousLetter(std::string_view text, std::size_t from);

// Behind the next word, and before the last one.
std::size_t NextWord(std::string_view text, std::size_t from);
std::size_t PreviousWord(std::string_view text, std::size_t from);
// The word at a place, or what stands there between two.
std::pair<std::size_t, std::size_t> WordAt(std::string_view text, std::size_t place);

// The same text with each letter and its accents as one character, where there is one: fonts know those best.
std::string Composed(std::string_view text);

}  // namespace engine
