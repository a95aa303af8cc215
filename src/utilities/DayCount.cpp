#include "utilities/DayCount.h"

#include "engine/data/Preferences.h"
#include "engine/data/Text.h"

using engine::Preferences;

int DayCount::Get() const {
  const std::string stored = Preferences::GetText(key_);
  return stored.starts_with(day_) ? engine::ParseInt(stored.substr(day_.size())).value_or(0) : 0;
}

int DayCount::Raise() const {
  const int count = Get() + 1;
  Preferences::SetText(key_, day_ + std::to_string(count));
  return count;
}
