#pragma once

#include <string>
#include <string_view>

// What other people wrote, fit to be shown in the game: on one line, no longer than the field that it was written in
// (in UTF-16 units), without what the game's letters lack. Whoever wrote more is cut: "A name that is t...". Where
// nothing is left, dots stand for it.
std::string OthersWords(std::string_view text, int limit);

// The same for a text that obeys markup: there, too, a "<" of theirs is only a letter.
std::string OthersWordsInMarkup(std::string_view text, int limit);

// As many as one may write.
constexpr int playerNameLimit = 15, teamNameLimit = 15, teamDescriptionLimit = 80, chatLimit = 90;
