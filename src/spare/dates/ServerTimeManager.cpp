/*
 * Offers the server's clock, the device's clock and a stored shift in seconds as the times that
 * callers ask for. ServerTimeManager::UtcNow goes through ClientTime, which adds the shift when
 * IsCheater is set; DateTimeCustomHelper::GetServerTime does not add it.
 */
#include "spare/dates/ServerTimeManager.h"

#include "engine/data/Preferences.h"
#include "engine/data/Text.h"
#include "foundation/PlayerPrefs.h"
#include "time/ServerTime.h"

using engine::Date;
using engine::TimeSpan;

Date DateTimeCustomHelper::GetServerTime() { return ServerTime::Instance().GetServerTime().ToLocal(); }

Date ServerTimeManager::UtcNow() { return ClientTime::GetClientTime(); }

Date ServerTimeManager::Now() { return ServerTime::Instance().IsValidServerTime() ? UtcNow().ToLocal() : Date::Now(); }

struct MostRecentStart {
  Date byServer, byDevice;
};
// The record belongs to the current World, so GetMostRecentStartTime tells what RecordStart last
// put into that same World.
static MostRecentStart& Start() { return World::Current().Own<MostRecentStart>(); }

void ServerTimeManager::RecordStart() { Start() = {GetLocalTime(true), GetLocalTime(false)}; }
Date ServerTimeManager::GetMostRecentStartTime(bool useServerTime) {
  return useServerTime ? Start().byServer : Start().byDevice;
}

// Made anew at each call, so that the fallback is the time of that call.
static DateTimePlayerPrefs LastPlayed() {
  return DateTimePlayerPrefs("custom_last_played", ServerTimeManager::UtcNow());
}

Date ServerTimeManager::LastPlayedServerTime() { return LastPlayed().Get(); }
void ServerTimeManager::SetLastPlayed() { LastPlayed().Set(UtcNow()); }

static constexpr const char* jumpKey = "ClientTime_JumpSec";

Date ClientTime::GetClientTime(bool ignoreServerJumpSec) {
  const ServerTime& clock = ServerTime::Instance();
  const Date now = clock.GetServerTime(ignoreServerJumpSec);
  // The parameter goes to the server's clock alone; the stored shift is added whatever it says.
  return clock.IsCheater ? now.AddSeconds(JumpSec()) : now;
}
int ClientTime::JumpSec() { return engine::Preferences::GetInt(jumpKey); }
void ClientTime::SetJumpSec(int seconds) { engine::Preferences::SetInt(jumpKey, seconds); }

// ---- words ----

std::string ToRemainTimeText(TimeSpan remainTime, const std::string& localizedDayFormat,
                             const std::string& localizedEndTimeText) {
  // A begun day counts as a whole one: 1 day and 3 hours gives 2.
  if (remainTime.Days() > 0) return engine::FormatText(localizedDayFormat, remainTime.Days() + 1);
  if (!localizedEndTimeText.empty() && remainTime.ticks <= 0) return localizedEndTimeText;
  // No whole day is left here, so the hours alone are enough.
  return engine::FormatText("{0:00}:{1:00}:{2:00}", remainTime.Hours(), remainTime.Minutes(), remainTime.Seconds());
}
