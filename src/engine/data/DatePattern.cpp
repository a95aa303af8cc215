#include "engine/data/DatePattern.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

namespace engine {

namespace {

constexpr std::array<std::string_view, 12> monthNames = {"January",   "February", "March",    "April",
                                                         "May",       "June",     "July",     "August",
                                                         "September", "October",  "November", "December"};
constexpr std::array<std::string_view, 7> dayNames = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                                      "Thursday", "Friday", "Saturday"};

// A run of one letter, or text that stands for itself.
struct Token {
  char letter = 0;  // 0 for plain text
  int count = 0;
  std::string_view text = {};
};

// Takes the next token off the pattern.
Token Next(std::string_view& pattern, std::string_view letters) {
  const char first = pattern[0];
  if (first == '%') pattern.remove_prefix(1);
  if (first == '\\' && pattern.size() > 1) {
    const Token token{0, 0, pattern.substr(1, 1)};
    pattern.remove_prefix(2);
    return token;
  }
  if (first == '\'' || first == '"') {
    const std::size_t end = std::min(pattern.find(first, 1), pattern.size());
    const Token token{0, 0, pattern.substr(1, end - 1)};
    pattern.remove_prefix(std::min(end + 1, pattern.size()));
    return token;
  }
  if (pattern.empty()) return {};
  const char letter = pattern[0];
  if (letters.find(letter) == letters.npos) {
    const Token token{0, 0, pattern.substr(0, 1)};
    pattern.remove_prefix(1);
    return token;
  }
  const std::size_t count = std::min(pattern.find_first_not_of(letter), pattern.size());
  pattern.remove_prefix(count);
  return {letter, static_cast<int>(count), {}};
}

constexpr std::string_view dateLetters = "yMdHhmsfFtzK";
constexpr std::string_view spanLetters = "dhmsfF";

// What single letters stand for.
std::string_view Expanded(std::string_view pattern) {
  static constexpr std::array<std::pair<std::string_view, std::string_view>, 7> known = {{
      {"", "MM/dd/yyyy HH:mm:ss"},
      {"G", "MM/dd/yyyy HH:mm:ss"},
      {"d", "MM/dd/yyyy"},
      {"t", "HH:mm"},
      {"s", "yyyy-MM-dd'T'HH:mm:ss"},
      {"O", "yyyy-MM-dd'T'HH:mm:ss.fffffff'Z'"},
      {"o", "yyyy-MM-dd'T'HH:mm:ss.fffffff'Z'"},
  }};
  const auto found = std::ranges::find(known, pattern, &std::pair<std::string_view, std::string_view>::first);
  return found == known.end() ? pattern : found->second;
}

void AppendNumber(std::string& text, std::int64_t number, int width) { text += fmt::format("{:0{}}", number, width); }

// "fff" gives all three digits, "FFF" none behind the last that counts, and then no point before them either.
void AppendFraction(std::string& text, std::int64_t ticks, const Token& token) {
  std::string digits =
      fmt::format("{:07}", ticks % ticksPerSecond).substr(0, static_cast<std::size_t>(std::min(token.count, 7)));
  if (token.letter == 'F') {
    digits.erase(digits.find_last_not_of('0') + 1);
    if (digits.empty() && text.ends_with('.')) text.pop_back();
  }
  text += digits;
}

void AppendZone(std::string& text, Date date, int count) {
  const std::int64_t minutes = (date - date.ToUtc()).ticks / (60 * ticksPerSecond);
  text += minutes < 0 ? '-' : '+';
  AppendNumber(text, std::abs(minutes) / 60, std::min(count, 2));
  if (count > 2) text += fmt::format(":{:02}", std::abs(minutes) % 60);
}

void AppendName(std::string& text, std::string_view name, int count) { text += count == 3 ? name.substr(0, 3) : name; }

// Reads a text token by token.
class DateReader {
 public:
  explicit DateReader(std::string_view text) : rest_(text) {}

  bool Read(const Token& token) {
    switch (token.letter) {
      case 0: return ReadText(token.text);
      case 'y':
        return token.count == 2 ? ReadNumber(year_, 2, 2) && (year_ += year_ < 50 ? 2000 : 1900)
                                : ReadNumber(year_, 4, 4);
      case 'M': return token.count > 2 ? ReadName(monthNames, token.count, month_, 1) : ReadDigits(month_, token.count);
      case 'd': return token.count > 2 ? ReadName(dayNames, token.count, weekday_, 0) : ReadDigits(day_, token.count);
      case 'H': return ReadDigits(hour_, token.count);
      case 'h': return ReadDigits(hour_, token.count) && hour_ >= 1 && hour_ <= 12 && (isHalfDay_ = true);
      case 'm': return ReadDigits(minute_, token.count);
      case 's': return ReadDigits(second_, token.count);
      case 'f': return ReadFraction(token.count, token.count);
      case 'F': return ReadFraction(0, token.count);
      case 't': return ReadHalf(token.count);
      default: return ReadZone(token.letter == 'K');
    }
  }

  bool IsAt(char c) const { return rest_.starts_with(c); }

  std::optional<Date> Finish() {
    if (!rest_.empty()) return std::nullopt;
    if (isHalfDay_) hour_ = hour_ % 12 + (isAfternoon_ ? 12 : 0);
    try {
      const Date date(year_, month_, day_, hour_, minute_, second_);
      if (weekday_ >= 0 && weekday_ != date.DayOfWeek()) return std::nullopt;
      return date + TimeSpan{fraction_} - TimeSpan{zoneMinutes_ * 60 * ticksPerSecond};
    } catch (const std::out_of_range&) {
      return std::nullopt;
    }
  }

 private:
  bool ReadText(std::string_view text) {
    if (!rest_.starts_with(text)) return false;
    rest_.remove_prefix(text.size());
    return true;
  }
  bool ReadNumber(int& number, int least, int most) {
    int digits = 0;
    number = 0;
    while (digits < most && !rest_.empty() && rest_[0] >= '0' && rest_[0] <= '9') {
      number = number * 10 + (rest_[0] - '0');
      rest_.remove_prefix(1);
      ++digits;
    }
    return digits >= least;
  }
  bool ReadDigits(int& number, int count) { return ReadNumber(number, std::min(count, 2), 2); }
  template <std::size_t n>
  bool ReadName(const std::array<std::string_view, n>& names, int count, int& number, int first) {
    for (std::size_t i = 0; i < n; ++i) {
      const std::string_view name = count == 3 ? names[i].substr(0, 3) : names[i];
      if (!SkipIgnoringCase(name)) continue;
      number = static_cast<int>(i) + first;
      return true;
    }
    return false;
  }
  bool SkipIgnoringCase(std::string_view word) {
    const auto isSame = [](char a, char b) { return (a | 32) == (b | 32); };
    if (!std::ranges::equal(word, rest_.substr(0, word.size()), isSame)) return false;
    rest_.remove_prefix(word.size());
    return true;
  }
  bool ReadFraction(int least, int most) {
    const std::size_t before = rest_.size();
    int number = 0;
    if (!ReadNumber(number, least, std::min(most, 7))) return false;
    fraction_ = number;
    for (std::size_t digits = before - rest_.size(); digits < 7; ++digits) fraction_ *= 10;
    return true;
  }
  bool ReadHalf(int count) {
    isAfternoon_ = !rest_.empty() && (rest_[0] | 32) == 'p';
    return SkipIgnoringCase(std::string_view(isAfternoon_ ? "pm" : "am").substr(0, count > 1 ? 2 : 1));
  }
  bool ReadZone(bool isOptional) {
    if (rest_.starts_with('Z')) return rest_.remove_prefix(1), true;
    if (!rest_.starts_with('+') && !rest_.starts_with('-')) return isOptional;
    const int sign = rest_[0] == '-' ? -1 : 1;
    rest_.remove_prefix(1);
    int hours = 0, minutes = 0;
    if (!ReadNumber(hours, 1, 2)) return false;
    if (rest_.starts_with(':')) rest_.remove_prefix(1);
    if (!rest_.empty() && !ReadNumber(minutes, 2, 2)) return false;
    zoneMinutes_ = sign * (hours * 60 + minutes);
    return true;
  }

  std::string_view rest_;
  int year_ = 1, month_ = 1, day_ = 1, weekday_ = -1;
  int hour_ = 0, minute_ = 0, second_ = 0;
  bool isHalfDay_ = false, isAfternoon_ = false;
  std::int64_t fraction_ = 0, zoneMinutes_ = 0;
};

}  // namespace

std::string DateText(Date date, std::string_view pattern) {
  std::string text;
  for (pattern = Expanded(pattern); !pattern.empty();) {
    const Token token = Next(pattern, dateLetters);
    const int width = std::min(token.count, 2);
    switch (token.letter) {
      case 0: text += token.text; break;
      case 'y': AppendNumber(text, token.count > 2 ? date.Year() : date.Year() % 100, token.count); break;
      case 'M':
        if (token.count > 2)
          AppendName(text, monthNames.at(static_cast<std::size_t>(date.Month() - 1)), token.count);
        else
          AppendNumber(text, date.Month(), width);
        break;
      case 'd':
        if (token.count > 2)
          AppendName(text, dayNames.at(static_cast<std::size_t>(date.DayOfWeek())), token.count);
        else
          AppendNumber(text, date.Day(), width);
        break;
      case 'H': AppendNumber(text, date.Hour(), width); break;
      case 'h': AppendNumber(text, (date.Hour() + 11) % 12 + 1, width); break;
      case 'm': AppendNumber(text, date.Minute(), width); break;
      case 's': AppendNumber(text, date.Second(), width); break;
      case 't':
        text += std::string_view(date.Hour() < 12 ? "AM" : "PM").substr(0, static_cast<std::size_t>(width));
        break;
      case 'z': AppendZone(text, date, token.count); break;
      case 'K': break;
      default: AppendFraction(text, date.ticks, token);
    }
  }
  return text;
}

std::optional<Date> ParseDate(std::string_view text, std::string_view pattern) {
  DateReader reader(text);
  for (pattern = Expanded(pattern); !pattern.empty();) {
    const Token token = Next(pattern, dateLetters);
    const bool isFractionLeftOut = token.text == "." && pattern.starts_with('F') && !reader.IsAt('.');
    if (!isFractionLeftOut && !reader.Read(token)) return std::nullopt;
  }
  return reader.Finish();
}

std::string SpanText(TimeSpan span, std::string_view pattern) {
  const TimeSpan length{std::abs(span.ticks)};
  if (pattern.empty() || pattern == "c") {
    std::string text = span.ticks < 0 ? "-" : "";
    if (length.Days() > 0) text += fmt::format("{}.", length.Days());
    text += SpanText(length, "hh\\:mm\\:ss");
    if (length.ticks % ticksPerSecond != 0) text += fmt::format(".{:07}", length.ticks % ticksPerSecond);
    return text;
  }
  std::string text;
  while (!pattern.empty()) {
    const Token token = Next(pattern, spanLetters);
    switch (token.letter) {
      case 0: text += token.text; break;
      case 'd': AppendNumber(text, length.Days(), token.count); break;
      case 'h': AppendNumber(text, length.Hours(), token.count); break;
      case 'm': AppendNumber(text, length.Minutes(), token.count); break;
      case 's': AppendNumber(text, length.Seconds(), token.count); break;
      default: AppendFraction(text, length.ticks, token);
    }
  }
  return text;
}

}  // namespace engine
