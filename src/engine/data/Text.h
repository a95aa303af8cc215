#pragma once

#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <variant>

#include "engine/data/Date.h"

// Texts are UTF-8; lengths and places count UTF-16 units, as the game's limits do. Nothing here knows the device's
// language.
namespace engine {

std::size_t Utf16Length(std::string_view text);
// The part from unit `from` on, at most `count` units long. A character of two units is never split: it falls away.
std::string CutUtf16(std::string_view text, std::size_t from, std::size_t count = std::string_view::npos);

// Without the white space at both ends.
std::string Trimmed(std::string_view text);
// Only Latin letters without accents have a case here.
std::string LowerCase(std::string_view text);
std::string UpperCase(std::string_view text);
bool IsSameWord(std::string_view one, std::string_view other);
// With `now` wherever `before` stood.
std::string Replaced(std::string_view text, std::string_view before, std::string_view now);

// "#,###", "00", "0.0#", "N0", "F2", "D3", "P0", "X2"
std::string NumberText(std::int64_t number, std::string_view pattern);
std::string NumberText(double number, std::string_view pattern);
// The shortest text that reads back the same.
std::string NumberText(float number);
std::string NumberText(double number);

// The whole text as a number, white space around it allowed; or nothing.
std::optional<int> ParseInt(std::string_view text);
std::optional<std::int64_t> ParseLong(std::string_view text);
// Its digits may be grouped by commas.
std::optional<double> ParseNumber(std::string_view text);

// A value to be put into a text.
class TextArgument {
 public:
  template <std::integral T>
  TextArgument(T value) : value_(static_cast<std::int64_t>(value)) {}
  TextArgument(bool value) : value_(std::string_view(value ? "True" : "False")) {}
  TextArgument(float value) : value_(value) {}
  TextArgument(double value) : value_(value) {}
  TextArgument(Date value) : value_(value) {}
  TextArgument(TimeSpan value) : value_(value) {}
  TextArgument(const char* value) : value_(std::string_view(value)) {}
  TextArgument(std::string_view value) : value_(value) {}
  TextArgument(const std::string& value) : value_(std::string_view(value)) {}

  std::string Text(std::string_view pattern) const;

 private:
  std::variant<std::int64_t, float, double, Date, TimeSpan, std::string_view> value_;
};

// Puts values into a text: "{0:00}:{1:00}", "{0}", "{1,8:#,###}". "{{" is a brace. Throws when an argument is missing.
std::string FormatText(std::string_view pattern, std::initializer_list<TextArgument> arguments);
template <class... T>
std::string FormatText(std::string_view pattern, const T&... arguments) {
  return FormatText(pattern, {TextArgument(arguments)...});
}

// To the nearest whole number, halves to the even one.
double RoundToEven(double number);
float RoundToEven(float number);
inline int RoundToInt(float number) { return static_cast<int>(RoundToEven(number)); }

}  // namespace engine
