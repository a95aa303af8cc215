/*
 * Helpers that turn values into text and text into values. They work on their arguments alone,
 * except that WrapLog reads and may clear the prefix and postfix shared through GlobalLogWrapper.
 * QueryToIndices leans on RangeOf and turns its exceptions into log lines, whereas ToExactDateTime
 * lets its own reach the caller.
 */
#include "spare/records/Texts.h"

#include <fmt/format.h>

#include <stdexcept>

#include "engine/data/Text.h"
#include "foundation/TSNLogger.h"

using engine::Date;

namespace utility {

// Over UTF-16 units, so that a text keeps its number wherever it was first counted.
std::uint64_t Hash(std::string_view text) {
  // An empty text gives this seed. The unsigned sum wraps on overflow, which is part of the
  // result.
  std::uint64_t hash = 5381;
  const auto add = [&](std::uint32_t unit) { hash = hash * 33 + unit; };
  for (std::size_t i = 0; i < text.size();) {
    const auto lead = static_cast<unsigned char>(text[i++]);
    // The lead byte tells how many bytes follow, and the shifted mask drops its length bits: 0xC3
    // has one follower and keeps 0x03.
    const int more = lead >= 0xF0 ? 3 : lead >= 0xE0 ? 2 : lead >= 0xC0 ? 1 : 0;
    std::uint32_t letter = more == 0 ? lead : lead & (0x3F >> more);
    for (int k = 0; k < more && i < text.size(); ++k)
      letter = letter << 6 | (static_cast<unsigned char>(text[i++]) & 0x3F);
    if (letter < 0x10000) {
      add(letter);
    } else {
      // Beyond 0xFFFF a letter counts as two surrogates: 0x1F600 adds 0xD83D, then 0xDE00.
      add(0xD7C0 + (letter >> 10));
      add(0xDC00 | (letter & 0x3FF));
    }
  }
  return hash;
}

std::string WrapLog(std::string_view text, bool clearFixes) {
  std::string wrapped = GlobalLogWrapper::Prefix + std::string(text) + GlobalLogWrapper::Postfix;
  // Cleared only once the text is built, so the fixes still stand round this one.
  if (clearFixes) GlobalLogWrapper::Reset();
  return wrapped;
}

// The range that a piece with a hyphen names, or what is wrong with it.
static std::pair<int, int> RangeOf(const std::string& piece, int min, int max) {
  const std::size_t hyphen = piece.find('-');
  if (hyphen == std::string::npos || piece.find('-', hyphen + 1) != std::string::npos)
    throw std::invalid_argument("나눠진 부분이 하이픈으로 연결되어 있지 않습니다: " + piece);
  const std::string first = piece.substr(0, hyphen), second = piece.substr(hyphen + 1);
  // An empty side takes the bound: with a max of 9, "7-" runs from 7 to 9. A number that is
  // written out is not held to the bounds.
  const auto lower = first.empty() ? min : engine::ParseInt(first);
  if (!lower) throw std::invalid_argument("하이픈 앞을 숫자로 변환할 수 없습니다: " + piece + " -> " + first);
  const auto upper = second.empty() ? max : engine::ParseInt(second);
  if (!upper) throw std::invalid_argument("하이픈 뒤를 숫자로 변환할 수 없습니다: " + piece + " -> " + second);
  if (*upper < *lower) throw std::invalid_argument("시작 숫자가 뒤 숫자보다 큽니다. " + piece);
  return {*lower, *upper};
}

// The query is taken by value because the coroutine reads it between yields, when a caller's
// temporary would be gone.
engine::Steps<int> QueryToIndices(std::string query, int min, int max) {
  for (std::size_t from = 0; from <= query.size();) {
    const std::size_t comma = std::min(query.find(',', from), query.size());
    const std::string piece = query.substr(from, comma - from);
    from = comma + 1;
    if (piece.empty()) continue;
    if (const auto number = engine::ParseInt(piece)) {
      co_yield *number;
      continue;
    }
    // Starts as an empty range, so a piece that fails below yields nothing. The 64 bits let the
    // loop step past an upper end of INT_MAX without overflow.
    std::pair<std::int64_t, std::int64_t> range{0, -1};
    try {
      range = RangeOf(piece, min, max);
    } catch (const std::invalid_argument& error) {
      TSNLogger::Log(error.what());
      TSNLogger::Log(piece + "은 변환할 수 없습니다.");
    }
    for (std::int64_t number = range.first; number <= range.second; ++number) co_yield static_cast<int>(number);
  }
}

std::string ToExactString(Date date) { return date.Text(); }

Date ToExactDateTime(std::string_view text) {
  const auto date = Date::Parse(text);
  if (!date) throw std::invalid_argument("not a date in the exact form: " + std::string(text));
  return *date;
}

Date ToExactDateTimeOrDefault(std::string_view text) { return Date::Parse(text).value_or(Date()); }

std::string ToPrettyString(engine::TimeSpan span) {
  // Exactly one day still counts as hours and gives "24:00:00".
  if (span.TotalDays() > 1) return fmt::format("{} days", static_cast<int>(span.TotalDays()));
  return engine::FormatText("{0:D2}:{1:D2}:{2:D2}", static_cast<int>(span.TotalHours()), span.Minutes(),
                            span.Seconds());
}

std::string BoardText(const CellOutlines& board) {
  std::string text;
  // Row 0 comes last, and each row ends with a line break.
  for (int y = board.Height() - 1; y >= 0; --y, text += '\n')
    for (int x = 0; x < board.Width(); ++x) text += board.Holds({x, y}) ? '1' : '0';
  return text;
}

}  // namespace utility
