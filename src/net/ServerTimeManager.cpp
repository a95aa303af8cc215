/*
 * Tells the time for the game and keeps the date of the last play in the preferences, taken from
 * the client clock in UTC.
 */
#include "net/ServerTimeManager.h"

#include "foundation/PlayerPrefs.h"
#include "net/ServerTime.h"

using engine::Date;

Date DateTimeCustomHelper::GetServerTime() { return ServerTime::Instance().GetServerTime().ToLocal(); }

Date ServerTimeManager::UtcNow() { return ClientTime::GetClientTime(); }

// Until the server's time is valid, the device's own date answers instead.
Date ServerTimeManager::Now() { return ServerTime::Instance().IsValidServerTime() ? UtcNow().ToLocal() : Date::Now(); }

static DateTimePlayerPrefs LastPlayed() {
  return DateTimePlayerPrefs("custom_last_played", ServerTimeManager::UtcNow());
}

Date ServerTimeManager::LastPlayedServerTime() { return LastPlayed().Get(); }
void ServerTimeManager::SetLastPlayed() { LastPlayed().Set(UtcNow()); }
