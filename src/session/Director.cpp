#include "session/Director.h"

#include "engine/data/Preferences.h"
#include "engine/data/Text.h"
#include "net/ServerTime.h"

// "2026-12-23|3". Whatever cannot be read begins a new day.
void Director::SetTodaySessionCount() {
  static constexpr const char* key = "SessionCountInfo";
  const std::string today = ServerTime::Instance().GetServerTime().ToLocal().Text("yyyy-MM-dd") + "|";
  const std::string stored = engine::Preferences::GetText(key);
  const bool isToday = stored.starts_with(today);
  TodaySessionCount = isToday ? engine::ParseInt(stored.substr(today.size())).value_or(0) + 1 : 1;
  engine::Preferences::SetText(key, today + std::to_string(TodaySessionCount));
}
