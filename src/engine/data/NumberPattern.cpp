/*
 * Writes numbers as text by a pattern, working on decimal digits so that rounding is done on what
 * is shown. A number first becomes a Decimal through one of the Of functions. DecimalText then
 * sends it either to LetterText, for a letter with an optional count, or to ShapedText, after
 * choosing among patterns parted by semicolons. ShapedText goes over its pattern twice: ShapeOf
 * counts the places, then the text is written. Both ways call Rounded before Whole and Fraction,
 * which only cut and fill up.
 */
#include "engine/data/NumberPattern.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace engine {

namespace {

// Restores the rule that digits has no zeros at either end: "00120" with point 5 becomes "12" with
// point 3, still 120. Leading zeros move the point, trailing ones do not. For 0 nothing is left,
// and point is 0.
Decimal Trimmed(Decimal number) {
  const std::size_t zeros = std::min(number.digits.find_first_not_of('0'), number.digits.size());
  number.digits.erase(0, zeros);
  number.digits.erase(number.digits.find_last_not_of('0') + 1);
  number.point = number.digits.empty() ? 0 : number.point - static_cast<int>(zeros);
  return number;
}

std::string Grouped(std::string digits) {
  // Going from right to left keeps the places still to come valid: 1234567 becomes 1234,567 and
  // then 1,234,567.
  for (int place = static_cast<int>(digits.size()) - 3; place > 0; place -= 3)
    digits.insert(static_cast<std::size_t>(place), 1, ',');
  return digits;
}

// "N2", "F0", "D3", "P1", "X4"
std::string LetterText(const Decimal& number, char letter, int count) {
  const auto fixed = [&](const Decimal& value, bool isGrouped) {
    // A negative count means that the pattern named none.
    const int places = count < 0 ? 2 : count;
    const Decimal rounded = value.Rounded(places);
    std::string text = isGrouped ? Grouped(rounded.Whole()) : rounded.Whole();
    if (places > 0) text += '.' + rounded.Fraction(places);
    // What rounds to 0 loses its sign, so -0.001 gives 0.00.
    return rounded.isNegative && !rounded.digits.empty() ? '-' + text : text;
  };
  switch (letter | 32) {
    case 'n': return fixed(number, true);
    case 'f': return fixed(number, false);
    case 'p': {
      Decimal hundredfold = number;
      if (!number.digits.empty()) hundredfold.point += 2;
      return fixed(hundredfold, true) + " %";
    }
    case 'd': {
      const std::string digits = number.Rounded(0).Whole();
      return (number.isNegative ? "-" : "") + fmt::format("{:0>{}}", digits, std::max(count, 1));
    }
    case 'x': {
      std::int64_t value = 0;
      const std::string digits = number.Rounded(0).Whole();
      std::from_chars(digits.data(), digits.data() + digits.size(), value);
      // A negative number shows its 64-bit two's complement: -1 becomes sixteen times f.
      const auto bits = static_cast<std::uint64_t>(number.isNegative ? -value : value);
      return letter == 'x' ? fmt::format("{:0{}x}", bits, std::max(count, 1))
                           : fmt::format("{:0{}X}", bits, std::max(count, 1));
    }
    default: throw std::invalid_argument(fmt::format("there is no number pattern '{}'", letter));
  }
}

// What a pattern such as "#,##0.0#" asks for.
struct Shape {
  int placesBefore = 0, leastBefore = 0;  // digits before the point
  int placesBehind = 0, leastBehind = 0;
  bool isGrouped = false;
  int shift = 0;  // of the point: 2 for "%", -3 for each comma behind the last whole digit
};

Shape ShapeOf(std::string_view pattern) {
  Shape shape;
  bool isBehind = false;
  int commas = 0;
  for (const char c : pattern) {
    if (c == '.' && !isBehind) {
      isBehind = true;
    } else if (c == ',') {
      // A comma counts only after a whole digit. If another digit follows, it asks for groups; if
      // none does, it divides by 1000.
      if (!isBehind && shape.placesBefore > 0) ++commas;
    } else if (c == '%') {
      shape.shift += 2;
    } else if (c == '0' || c == '#') {
      if (isBehind) {
        ++shape.placesBehind;
        if (c == '0') shape.leastBehind = shape.placesBehind;
      } else {
        ++shape.placesBefore;
        // Once a 0 has come, each later place must be filled too, so "0##" asks for at least three
        // digits.
        if (c == '0' || shape.leastBefore > 0) ++shape.leastBefore;
        if (commas > 0) shape.isGrouped = true;
        commas = 0;
      }
    }
  }
  shape.shift -= 3 * commas;
  return shape;
}

std::string ShapedText(Decimal number, std::string_view pattern) {
  const Shape shape = ShapeOf(pattern);
  // The shift comes before the rounding: 0.1256 by "0.0%" is first 12.56 and then 12.6. A 0 has no
  // digits to shift and keeps its point at 0.
  if (!number.digits.empty()) number.point += shape.shift;
  number = number.Rounded(shape.placesBehind);

  std::string whole = number.Whole();
  // A lone 0 is shown only if the pattern demands it: 0.5 is .5 by "#.0" and 0.5 by "0.0".
  if (whole == "0") whole.clear();
  if (const int missing = shape.leastBefore - static_cast<int>(whole.size()); missing > 0)
    whole.insert(0, static_cast<std::size_t>(missing), '0');
  std::string fraction = number.Fraction(shape.placesBehind);
  // Drops zeros at the end, but never below the places that a 0 in the pattern demands.
  fraction.erase(std::max(fraction.find_last_not_of('0') + 1, static_cast<std::size_t>(shape.leastBehind)));

  // The first place takes all digits that have none of their own.
  std::string text = number.isNegative && !number.digits.empty() ? "-" : "";
  int place = shape.placesBefore;
  std::size_t written = 0, behind = 0;
  bool isBehind = false;
  const auto writeWhole = [&](std::size_t count) {
    for (; count > 0; --count) {
      text += whole[written++];
      const std::size_t left = whole.size() - written;
      if (shape.isGrouped && left > 0 && left % 3 == 0) text += ',';
    }
  };
  for (std::size_t i = 0; i < pattern.size(); ++i) {
    const char c = pattern[i];
    if (c == '\\' && i + 1 < pattern.size()) {
      text += pattern[++i];
    } else if (c == '.' && !isBehind) {
      isBehind = true;
      if (place > 0) writeWhole(whole.size() - written);
      if (!fraction.empty()) text += '.';
    } else if (c == '0' || c == '#') {
      if (isBehind) {
        if (behind < fraction.size()) text += fraction[behind++];
      } else {
        --place;
        // `kept` is how many digits the later places will take; all before them are written now.
        // For 12345 by "#,##0" the first place keeps 3 and writes 12 with its comma, and the
        // others write one digit each.
        const std::size_t left = whole.size() - written, kept = static_cast<std::size_t>(place);
        if (left > kept) writeWhole(left - kept);
      }
    } else if (c != ',') {
      text += c;
    }
  }
  return text;
}

}  // namespace

Decimal Decimal::Of(std::int64_t number) {
  Decimal decimal;
  decimal.isNegative = number < 0;
  // The sign is cut from the text instead of negating the number, since the lowest std::int64_t
  // has no positive counterpart.
  decimal.digits = fmt::format("{}", number).substr(number < 0);
  decimal.point = static_cast<int>(decimal.digits.size());
  return Trimmed(std::move(decimal));
}

Decimal Decimal::Of(double number) {
  // Fifteen digits are what a double holds for certain: 1.005 is 1.005 and not a little less.
  const std::string text = fmt::format("{:.14e}", number);
  const std::size_t first = number < 0, exponent = text.find('e');
  Decimal decimal;
  decimal.isNegative = number < 0;
  decimal.digits = text[first] + text.substr(first + 2, exponent - first - 2);
  // The text has one digit before its point, a Decimal none, hence the 1: 123.4 is written with
  // exponent 2 and gets point 3.
  decimal.point = std::stoi(text.substr(exponent + 1)) + 1;
  return Trimmed(std::move(decimal));
}

Decimal Decimal::Rounded(int places) const {
  Decimal rounded = *this;
  const int kept = point + places;
  if (kept >= static_cast<int>(digits.size())) return rounded;
  // Even the first digit lies more than one place behind the last one kept, so the result is 0.
  if (kept < 0) return {};
  const bool isUp = digits[static_cast<std::size_t>(kept)] >= '5';
  rounded.digits.resize(static_cast<std::size_t>(kept));
  if (isUp) {
    // The extra 0 in front catches the carry: 9.996 to two places goes from 999 to 0999 and then
    // 1000, with the point one further, which is 10. Trimmed removes it if it was not needed.
    rounded.digits.insert(0, 1, '0');
    ++rounded.point;
    std::size_t last = rounded.digits.size() - 1;
    while (rounded.digits[last] == '9') rounded.digits[last--] = '0';
    ++rounded.digits[last];
  }
  return Trimmed(std::move(rounded));
}

std::string Decimal::Whole() const {
  if (point <= 0) return "0";
  std::string whole = digits.substr(0, static_cast<std::size_t>(point));
  whole.resize(static_cast<std::size_t>(point), '0');
  return whole;
}

std::string Decimal::Fraction(int places) const {
  // A point below 0 stands for zeros right behind the decimal point: digits "5" with point -2 are
  // 0.005.
  std::string fraction(static_cast<std::size_t>(std::max(0, -point)), '0');
  if (static_cast<int>(digits.size()) > point) fraction += digits.substr(static_cast<std::size_t>(std::max(0, point)));
  fraction.resize(static_cast<std::size_t>(places), '0');
  return fraction;
}

std::string DecimalText(Decimal number, std::string_view pattern) {
  const bool isLetter = !pattern.empty() && ((pattern[0] | 32) >= 'a' && (pattern[0] | 32) <= 'z');
  if (isLetter && pattern.find_first_not_of("0123456789", 1) == pattern.npos) {
    // Stays -1 when no digits follow the letter.
    int count = -1;
    std::from_chars(pattern.data() + 1, pattern.data() + pattern.size(), count);
    return LetterText(number, pattern[0], std::min(count, 99));
  }
  // Patterns of their own for numbers below 0 and for 0.
  const std::size_t second = pattern.find(';');
  if (second == pattern.npos) return ShapedText(std::move(number), pattern);
  const std::string_view rest = pattern.substr(second + 1);
  const std::size_t third = rest.find(';');
  // The order is positive, negative, zero. Without a third pattern, 0 takes the first.
  if (number.digits.empty())
    return ShapedText(std::move(number), third == rest.npos ? pattern.substr(0, second) : rest.substr(third + 1));
  if (!number.isNegative) return ShapedText(std::move(number), pattern.substr(0, second));
  // The second pattern brings its own sign, so -5 by "0;(0)" is (5) and not -(5).
  number.isNegative = false;
  return ShapedText(std::move(number), rest.substr(0, third));
}

}  // namespace engine
