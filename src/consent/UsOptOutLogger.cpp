#include "consent/UsOptOutLogger.h"

#include "analytics/AnalyticsHelper.h"
#include "consent/UmpPrivacySignal.h"
#include "engine/data/Preferences.h"

using engine::Preferences;

static constexpr const char* lastLoggedKey = "ZDCONSENT_US_OPTOUT_LOGGED";

// What could not be sent is tried again the next time that the answer is told.
static void LogIfChanged(UsOptOutState state) {
  const std::string value = state == UsOptOutState::OptedOut ? "opted_out" : "not_opted_out";
  if (Preferences::GetText(lastLoggedKey) == value) return;
  if (AnalyticsHelper::LogEvent("tsn_us_optout", value)) Preferences::SetText(lastLoggedKey, value);
}

void UsOptOutLogger::Start() { UmpPrivacySignal::OnUsOptOutChanged(LogIfChanged); }
