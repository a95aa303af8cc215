#pragma once

#include <climits>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/Coroutine.h"
#include "engine/data/Date.h"
#include "utilities/CellOutlines.h"

namespace utility {

// A number that stands for a text, the same on every machine.
std::uint64_t Hash(std::string_view text);

// What stands round every text that WrapLog decorates.
struct GlobalLogWrapper {
  static inline std::string Prefix, Postfix;
  static void Reset() { Prefix.clear(), Postfix.clear(); }
};
std::string WrapLog(std::string_view text, bool clearFixes = false);

// The numbers that a query such as "1,3,5-7,12-" names, in its order. An open end of a range goes as far as `min` or
// `max`. A piece that makes no sense is logged and left out.
engine::Steps<int> QueryToIndices(std::string query, int min = 0, int max = INT_MAX - 1);

// "2024-03-05 19:08:09"; reading any other form throws, or gives the first day of year 1.
std::string ToExactString(engine::Date date);
engine::Date ToExactDateTime(std::string_view text);
engine::Date ToExactDateTimeOrDefault(std::string_view text);

// "02:05:09", and "3 days" beyond one day.
std::string ToPrettyString(engine::TimeSpan span);

// A board as the log shows it: a line for each row from above, 1 for a cell and 0 for a gap.
std::string BoardText(const CellOutlines& board);

}  // namespace utility
