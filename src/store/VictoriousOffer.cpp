/*
 * Keeps the state of a returning offer in the preferences under its id, which is also its end
 * time. Show stores the id, TimeLeft reads the end from it, and SetBought copies it, so a later
 * offer with another id is open again without any reset.
 */
#include "store/VictoriousOffer.h"

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Preferences.h"
#include "engine/data/Text.h"
#include "time/ServerTime.h"

using engine::Preferences;

std::string VictoriousOffer::Id() { return Preferences::GetText("VictoriousPopupOpenUId"); }

void VictoriousOffer::Show(const std::string& id) {
  constexpr const char *event = "af_VictoriousBundle_pu", *reported = "VictoriousBundlePopupSeasonId";
  Preferences::SetText("VictoriousPopupOpenUId", id);
  // Showing the same offer again is not reported twice.
  if (Preferences::GetText(reported) == id) return;
  Preferences::SetText(reported, id);
  AnalyticsHelper::LogEvent(event, ANALYTICS_TYPE::APPSFLYER, {{event, "1"}});
}

engine::TimeSpan VictoriousOffer::TimeLeft() {
  const auto end = engine::ParseLong(Id());
  // An id that is no number leaves no time, so IsOpen says no.
  return end ? engine::Date::FromUnixMilliseconds(*end) - ServerTime::Now() : engine::TimeSpan{};
}

static constexpr const char* lastBought = "BuyVictoriousBundle";
bool VictoriousOffer::IsOpen() { return TimeLeft().ticks > 0 && Preferences::GetText(lastBought) != Id(); }
void VictoriousOffer::SetBought() { Preferences::SetText(lastBought, Id()); }
