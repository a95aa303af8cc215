/*
 * Stores a count behind its day, so that a new day needs no reset: the old text no longer matches
 * and counts as 0.
 */
#include "utilities/DayCount.h"

#include "engine/data/Preferences.h"
#include "engine/data/Text.h"

using engine::Date;
using engine::Preferences;

static constexpr std::string_view day = "yyyy-MM-dd|";

std::string DayCount::Text(int count, const Date& today) { return today.Text(day) + std::to_string(count); }

std::optional<int> DayCount::Read(std::string_view stored, const Date& today) {
  const std::string begin = today.Text(day);
  const auto count = stored.starts_with(begin) ? engine::ParseInt(stored.substr(begin.size())) : std::nullopt;
  return count && *count >= 0 ? count : std::nullopt;
}

int DayCount::Get() const { return Read(Preferences::GetText(key_), today_).value_or(0); }

// With "2026-12-23|3" stored, a call for the 24th reads 0 and stores "2026-12-24|1".
int DayCount::Raise() const {
  const int count = Get() + 1;
  Preferences::SetText(key_, Text(count, today_));
  return count;
}
