/*
 * Ties the attribution service to consent, push tokens and the profile. The constructor subscribes
 * to consent changes and tokens; Initialize launches Start, which waits a frame, asks for consent
 * and then brings the service up step by step. What the service reports of the campaign comes back
 * through KeepConversion into the profile.
 */
#include "analytics/AppsFlyerManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "analytics/AnalyticsHelper.h"
#include "engine/services/Services.h"
#include "foundation/TSNLogger.h"
#include "platform/Platform.h"
#include "platform/PlatformContext.h"
#include "platform/Profile.h"

using engine::Date;

namespace analytics {

namespace {

// Held by the current World and not by the manager, so that the free functions and the static
// IsInitialized can reach it.
struct State {
  bool isInitialized = false;
};
State& Now() { return World::Current().Own<State>(); }

engine::Attribution& Service() { return *engine::Services::Current().attribution; }

// The service's names for what the event log tells of the campaign. The last report wins.
void KeepConversion(const TextPairs& data) {
  // Pairs a name in the report with the preference that stores it. Names that are not in this
  // table are passed over.
  static const std::pair<const char*, const StringPlayerPrefs*> kept[]{{"campaign", &Profile::Campaign},
                                                                       {"af_siteid", &Profile::AFSiteID},
                                                                       {"media_source", &Profile::MediaSource},
                                                                       {"af_keywords", &Profile::AFKeywords}};
  for (const auto& [name, value] : data)
    for (const auto& [known, place] : kept)
      if (name == known) place->Set(value);
}

void LogRetention() {
  static constexpr std::array days{1, 2, 3, 7, 14, 28};
  const int day = (Date::Now() - Profile::InstallTime()).Days();
  // The day must match exactly: on day 7 "af_d7" and "d7" are logged, on day 5 nothing, and on the
  // day of installation (0) nothing either.
  if (std::ranges::find(days, day) == days.end()) return;
  const std::string name = fmt::format("d{}", day);
  AnalyticsHelper::LogEvent("af_" + name, ANALYTICS_TYPE::APPSFLYER, {{"af_" + name, "1"}});
  AnalyticsHelper::LogEvent(name, 1);
}

// The game's id in those stores that give it one of their own.
std::string AppId() {
  const ConfigurationTable& table = PlatformContext::ConfigurationTable();
  const bool hasKey = table.storeType == StoreType::AppleStore || table.storeType == StoreType::WindowsStore;
  return hasKey ? table.storekey : table.bundle;
}

void OnChangeConsentAgree(Platform::CONSENT, bool isAgreed) {
  // Before Start has got through there is nothing to stop. An agreement is merely logged, since
  // starting is left to Start.
  if (!Now().isInitialized) return;
  TSNLogger::Log(isAgreed ? "AppsFlyer on" : "AppsFlyer off");
  if (!isAgreed) Service().Stop();
}

}  // namespace

AppsFlyerManager::AppsFlyerManager() {
  Platform::OnChangeConsentAgree().Add(OnChangeConsentAgree);
  engine::Services::Current().cloud->tokenReceived.Add(
      [](const std::string& token) { Service().SetUninstallToken(token); });
}

bool AppsFlyerManager::IsInitialized() { return Now().isInitialized; }

// The caller does not wait, so IsInitialized is still false when this returns.
void AppsFlyerManager::Initialize() { Start().Forget(); }

Task<> AppsFlyerManager::Start() {
  co_await NextFrame();
  // Asked after the wait, so that the answer is the one that holds when the service is about to
  // start. Without consent the flag stays false.
  if (!AnalyticsHelper::MayTell()) co_return;
  TSNLogger::Log("AppsFlyer::Initialize()");
  Service().Initialize(PlatformContext::ConfigurationTable().appsflyer_appid, AppId(), KeepConversion);
  // From here on OnChangeConsentAgree passes a withdrawal on to the service.
  Now().isInitialized = true;
  LogRetention();
  Service().SetReadsConsent(true);
  Service().Start();
  AnalyticsHelper::SetUserProperty("af_id", Service().UserId());
}

}  // namespace analytics
