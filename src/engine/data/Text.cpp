/*
 * Works on UTF-8 bytes directly: counting and cutting walk the text character by character, while
 * the case functions change single bytes. Numbers become text in their shortest form or, given a
 * pattern, through Decimal and DecimalText. Parsing goes the other way: the text is stripped, and
 * what is left must be a number to its last byte. FormatText uses both, parsing the index and
 * width of each field and leaving the value to TextArgument, which picks a writer by the type it
 * holds.
 */
#include "engine/data/Text.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <stdexcept>

#include "engine/data/NumberPattern.h"

namespace engine {

// The bytes of the character that begins here; a stray byte counts as one.
static std::size_t CharacterSize(std::string_view text) {
  const auto first = static_cast<unsigned char>(text[0]);
  // The first byte tells the length: 0xC3 starts two bytes, 0xE2 three, 0xF0 four.
  const std::size_t size = first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : first >= 0xC0 ? 2 : 1;
  // A character cut off at the end of the text must not take more bytes than there are.
  return std::min(size, text.size());
}
// Four bytes encode what lies above U+FFFF, which UTF-16 writes as a pair.
static std::size_t UnitsOf(std::size_t characterSize) { return characterSize == 4 ? 2 : 1; }

std::size_t Utf16Length(std::string_view text) {
  std::size_t units = 0;
  while (!text.empty()) {
    const std::size_t size = CharacterSize(text);
    units += UnitsOf(size);
    text.remove_prefix(size);
  }
  return units;
}

std::string CutUtf16(std::string_view text, std::size_t from, std::size_t count) {
  // The default count is the largest value, and adding `from` to it would wrap around to a small
  // end.
  const std::size_t end = count > std::string_view::npos - from ? std::string_view::npos : from + count;
  std::string cut;
  for (std::size_t unit = 0; !text.empty() && unit < end;) {
    const std::size_t size = CharacterSize(text);
    const std::size_t next = unit + UnitsOf(size);
    // Both ends must fit. Behind an "a", a four-byte character spans units 1 to 3: from 1, a count
    // of 2 keeps it and a count of 1 gives an empty text.
    if (unit >= from && next <= end) cut += text.substr(0, size);
    text.remove_prefix(size);
    unit = next;
  }
  return cut;
}

std::string Trimmed(std::string_view text) {
  constexpr std::string_view white = " \t\r\n";
  const std::size_t from = text.find_first_not_of(white);
  return from == text.npos ? "" : std::string(text.substr(from, text.find_last_not_of(white) + 1 - from));
}

static char Lower(char letter) {
  return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 'a' - 'A') : letter;
}
std::string LowerCase(std::string_view text) {
  std::string lower(text);
  std::ranges::transform(lower, lower.begin(), Lower);
  return lower;
}
std::string UpperCase(std::string_view text) {
  std::string upper(text);
  for (char& letter : upper)
    if (letter >= 'a' && letter <= 'z') letter -= 'a' - 'A';
  return upper;
}
bool IsSameWord(std::string_view one, std::string_view other) {
  return std::ranges::equal(one, other, {}, Lower, Lower);
}

std::string Replaced(std::string_view text, std::string_view before, std::string_view now) {
  std::string all;
  // What was replaced is cut off the front, so `now` is never searched: "aaa" with "b" for "aa"
  // gives "ba". An empty `before` is found at once every time and would never end.
  for (std::size_t at = text.find(before); at != text.npos && !before.empty(); at = text.find(before)) {
    all.append(text.substr(0, at)).append(now);
    text.remove_prefix(at + before.size());
  }
  return all.append(text);
}

std::string NumberText(std::int64_t number, std::string_view pattern) {
  return pattern.empty() ? std::to_string(number) : DecimalText(Decimal::Of(number), pattern);
}

template <class T>
static std::string ShortestText(T number) {
  if (std::isnan(number)) return "NaN";
  if (std::isinf(number)) return number > 0 ? "Infinity" : "-Infinity";
  return fmt::format("{}", number);
}
std::string NumberText(double number, std::string_view pattern) {
  if (pattern.empty() || !std::isfinite(number)) return ShortestText(number);
  return DecimalText(Decimal::Of(number), pattern);
}
std::string NumberText(float number) { return ShortestText(number); }
std::string NumberText(double number) { return ShortestText(number); }

// Without white space around it and a leading plus.
static std::string Bare(std::string_view text) {
  const std::string bare = Trimmed(text);
  // from_chars takes a minus but no plus. "+-5" keeps its plus and so fails to parse.
  return bare.starts_with('+') && !bare.starts_with("+-") ? bare.substr(1) : bare;
}

template <class T>
static std::optional<T> Parse(const std::string& text) {
  T number{};
  const char* end = text.data() + text.size();
  const auto [stop, error] = std::from_chars(text.data(), end, number);
  // from_chars stops at the first byte it cannot use, so "12a" gives nothing, as does a number too
  // large for T.
  if (text.empty() || stop != end || error != std::errc()) return std::nullopt;
  return number;
}

std::optional<int> ParseInt(std::string_view text) { return Parse<int>(Bare(text)); }
std::optional<std::int64_t> ParseLong(std::string_view text) { return Parse<std::int64_t>(Bare(text)); }
// A comma stands before three digits of a whole number, or it means something else: "2,99" is no 299.
static bool IsGrouped(std::string_view number) {
  // In "1,234,567" the commas stand 8 and 4 places before the end, both multiples of 4. A comma
  // behind the point lies past the whole part and fails.
  const std::string_view whole = number.substr(0, number.find('.'));
  for (std::size_t at = number.find(','); at != number.npos; at = number.find(',', at + 1))
    if (at == 0 || at >= whole.size() || (whole.size() - at) % 4 != 0) return false;
  return true;
}
std::optional<double> ParseNumber(std::string_view text) {
  std::string bare = Bare(text);
  if (!IsGrouped(bare)) return std::nullopt;
  std::erase(bare, ',');
  return Parse<double>(bare);
}

std::string TextArgument::Text(std::string_view pattern) const {
  struct Writer {
    std::string_view pattern;
    std::string operator()(std::int64_t value) const { return NumberText(value, pattern); }
    // Widened directly, 0.1f would be 0.10000000149011612; by way of its shortest text it is 0.1,
    // so a pattern does not show the extra digits.
    std::string operator()(float value) const { return pattern.empty() ? NumberText(value) : (*this)(Shortest(value)); }
    std::string operator()(double value) const { return NumberText(value, pattern); }
    std::string operator()(Date value) const { return value.Text(pattern); }
    std::string operator()(TimeSpan value) const { return value.Text(pattern); }
    std::string operator()(std::string_view value) const { return std::string(value); }
    static double Shortest(float value) { return Parse<double>(ShortestText(value)).value_or(value); }
  };
  return std::visit(Writer{pattern}, value_);
}

std::string FormatText(std::string_view pattern, std::initializer_list<TextArgument> arguments) {
  std::string text;
  while (!pattern.empty()) {
    const std::size_t brace = std::min(pattern.find_first_of("{}"), pattern.size());
    text += pattern.substr(0, brace);
    pattern.remove_prefix(brace);
    if (pattern.empty()) break;
    // Doubled braces are handled before fields: "{{0}}" gives "{0}" and asks for no argument.
    if (pattern.size() > 1 && pattern[1] == pattern[0]) {
      text += pattern[0];
      pattern.remove_prefix(2);
      continue;
    }
    const std::size_t end = pattern.find('}');
    if (pattern[0] == '}' || end == pattern.npos) throw std::invalid_argument("a brace stands alone in a pattern");
    const std::string_view field = pattern.substr(1, end - 1);
    pattern.remove_prefix(end + 1);

    // The colon is sought first, because the pattern behind it may hold commas: "1,8:#,###" is
    // argument 1, width 8, pattern "#,###".
    const std::size_t colon = std::min(field.find(':'), field.size());
    const std::size_t comma = std::min(field.substr(0, colon).find(','), colon);
    const auto index = ParseInt(field.substr(0, comma));
    if (!index || *index < 0 || static_cast<std::size_t>(*index) >= arguments.size())
      throw std::invalid_argument(fmt::format("a pattern asks for argument '{}' of {}", field, arguments.size()));
    const std::string value = arguments.begin()[*index].Text(colon < field.size() ? field.substr(colon + 1) : "");
    const int width = comma < colon ? ParseInt(field.substr(comma + 1, colon - comma - 1)).value_or(0) : 0;
    // The sizes are unsigned, so no more than the width is subtracted: width 8 and a value of 11
    // units leave 0. A negative width pads behind the value.
    const std::size_t missing = static_cast<std::size_t>(std::abs(width)) -
                                std::min(static_cast<std::size_t>(std::abs(width)), Utf16Length(value));
    text += width > 0 ? std::string(missing, ' ') + value : value + std::string(missing, ' ');
  }
  return text;
}

// nearbyint follows the rounding mode, which by default sends 2.5 to 2 and 3.5 to 4.
double RoundToEven(double number) { return std::nearbyint(number); }
float RoundToEven(float number) { return std::nearbyint(number); }

}  // namespace engine
