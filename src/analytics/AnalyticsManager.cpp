/*
 * Decides whether an event may leave, mends names the services would refuse, and hands the event
 * to the senders whose type it carries. BindEvents connects this object to the program's pauses
 * and quits, to consent and to the profile; from there sessions, versions and consent become
 * events and properties of their own. Those go back in through AnalyticsHelper, so they meet the
 * same checks as events from elsewhere. The lists of senders and waiting events are shared with
 * AnalyticsHelper, which changes them directly.
 */
#include "analytics/AnalyticsManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "analytics/ActionEventManager.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/AnalyticsUtils.h"
#include "analytics/BackupHandler.h"
#include "analytics/Constants.h"
#include "engine/device/Device.h"
#include "foundation/Assertion.h"
#include "foundation/Host.h"
#include "foundation/SingletonBehaviour.h"
#include "foundation/TSNLogger.h"
#include "platform/Platform.h"
#include "platform/Profile.h"

namespace analytics {

AnalyticsManager& AnalyticsManager::Current() { return World::Current().Own<AnalyticsManager>(); }

// ---- events ----

// What the services would refuse is mended, and the log tells.
static std::string ValidKey(const std::string& key, const char* complaint) {
  if (AnalyticsUtils::IsAlphanumericOrUnderscore(key)) return key;
  TSNLogger::LogWarning(complaint + key);
  return AnalyticsUtils::Convert2AlphanumericOrUnderscore(key);
}

bool AnalyticsManager::LogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType,
                                EventParameters parameters) {
  // Consent comes before the backup below, so an event that may not be told is not stored for a
  // later start either.
  if (!AnalyticsHelper::MayTell()) {
    TSNLogger::Log("AnalyticsManager.LogEvent:: EU/US users who don't consent can not use SetUserProperty");
    return false;
  }
  // False here doesn't mean the event is lost: it was handed to BackupHandler.
  if (BackupHandler::CanOccurCrash()) {
    TSNLogger::Log(
        "AnalyticsManager.LogEvent::Stop to send a log due to a crash and backup log for Retry SendLog when restart "
        "app");
    BackupHandler::BackupLogEvent(eventName, analyticsType, parameters);
    return false;
  }
  TSNLogger::Log([&] {
    return fmt::format("AnalyticsManager.LogEvent: START {}, {}", eventName, static_cast<int>(analyticsType));
  });
  // The parameters came by value, so mending their keys leaves the caller's untouched.
  parameters.SafeDictToAlphaNumericOrUnderscore();
  Send(ValidKey(eventName, "eventName must contain only alphanumeric or underscore, eventName : "), analyticsType,
       parameters);
  // True means that the event passed the checks. It is returned even when no sender takes part or
  // one of them failed, as Send reports failures itself.
  return true;
}

// One sender's failure keeps the event from no other.
void AnalyticsManager::Send(const std::string& eventName, ANALYTICS_TYPE analyticsType,
                            const EventParameters& parameters) {
  for (const auto& held : senders) {
    IAnalyticsSender& sender = *held;
    try {
      // Types are bits: the default, 1 | 2 = 3, shares none with APPSFLYER, 4, so that sender is
      // passed over. Build runs inside the try block too, so a failure to make one sender's
      // parameters doesn't stop the loop.
      if (Share(analyticsType, sender.AnalyticsType()))
        sender.SendLog(eventName, parameters.Build(sender), analyticsType);
    } catch (...) {
      Assertion::Check(false, fmt::format("AnalyticsManager.LogEvent:: sender.{} failed. {}",
                                          NameOfType(typeid(sender)), engine::CaughtText()));
    }
  }
}

// ---- the player ----

bool AnalyticsManager::SetUserProperty(const std::string& givenKey, const std::string& value) {
  // The mended key is used from here on, so the stored property and the one the listeners hear
  // have the same name.
  const std::string key = ValidKey(givenKey, "UserProperty Key must contain only alphanumeric or underscore, key : ");
  const auto known = std::ranges::find(userProperties, key, &TextPairs::value_type::first);
  if (known == userProperties.end())
    userProperties.emplace_back(key, value);
  else
    known->second = value;

  // The property is stored before this check. Without consent GetUserProperty still finds it, and
  // events that are allowed later can carry it; just the listeners aren't told.
  if (!AnalyticsHelper::MayTell()) {
    TSNLogger::Log("AnalyticsManager.SetUserProperty:: EU/US users who don't consent can not use SetUserProperty");
    return false;
  }
  for (const auto& sender : senders)
    if (auto* listener = dynamic_cast<IUserPropertyListener*>(sender.get())) listener->OnSetUserProperty(key, value);
  return true;
}

static void TellVersions() {
  AnalyticsHelper::SetUserProperty(Constants::IV, Profile::InstallVersion() + Profile::InstallPrefix());
  AnalyticsHelper::SetUserProperty(Constants::V, Profile::CurrentVersion() + Profile::Prefix());
}

static void InitUserProperty() {
  AnalyticsHelper::SetUserProperty(Constants::VID, Profile::VID());
  AnalyticsHelper::SetUserProperty(Constants::IT, Profile::InstallTimeStr());
  TellVersions();
}

// Any consent other than that for targeted ads is recorded as the terms of service. A refusal of
// targeted ads sets its property to "False" and logs "Targeting_Ads_Agreed" with 0.
static void OnChangeConsentAgree(Platform::CONSENT type, bool isAgreed) {
  const bool isForAds = type == Platform::CONSENT::Targeting_Ads_Agreed;
  AnalyticsHelper::SetUserProperty(isForAds ? Constants::AGREED_AD_TARGETING : Constants::AGREED_TOS,
                                   isAgreed ? "True" : "False");
  AnalyticsHelper::LogEvent(isForAds ? "Targeting_Ads_Agreed" : "TOS_Agreed", int{isAgreed});
}

void AnalyticsManager::BindEvents() {
  // Without this registration OnApplicationPause and OnApplicationQuit would not be heard: no
  // session would end, and the events of other threads would stay in their list.
  ApplicationEventHelper::AddListener(*this);
  Platform::InitBAAS().Add(InitUserProperty);
  Platform::OnChangeConsentAgree().Add(OnChangeConsentAgree);
  Profile::OnSetPrefix().Add(TellVersions);
}

// ---- levels ----

bool AnalyticsManager::StartStageEvent(const std::string& stage, int level) {
  // Read before it is overwritten, for the warning below. Name, level and start time change even
  // when the start is refused: if level 7 starts while 6 runs, this returns false, but from then
  // on an end for 7 is accepted and one for 6 is not.
  const std::string before = Profile::LastStageName();
  Profile::SetLastStageName(stage);
  lastPlayedLevel_ = level;
  startTime_ = World::Current().clock.GameSeconds();
  if (std::exchange(loggingStageEvent_, true)) {
    TSNLogger::LogWarning(
        fmt::format("AnalyticsManager.StartStageEvent: exception stageEvent can only one at a time! : "
                    "Profile.LastStageName : {},  stage : {}",
                    before, stage));
    return false;
  }
  // Levels outside 1 to MAX_FUNNEL_LEVEL send no event with the level in its name, but LEVEL_START
  // still goes out.
  if (level >= 1 && level <= Constants::MAX_FUNNEL_LEVEL)
    AnalyticsHelper::LogEvent(Constants::ENTER_LEVEL + std::to_string(level), 1);
  return AnalyticsHelper::LogEvent(Constants::FirRecommendEvents::LEVEL_START, ANALYTICS_TYPE::FIREBASE,
                                   {{"level_name", stage}});
}

// An end that belongs to another level closes the running one all the same.
bool AnalyticsManager::EndStageEvent(bool isCleared, int level) {
  TSNLogger::Log([&] {
    return fmt::format("AnalyticsManager.EndStageEvent:: Profile.LastStageName : {} elapseTime:{}",
                       Profile::LastStageName(), World::Current().clock.GameSeconds() - startTime_);
  });
  // The exchange clears the flag before the level is compared, so after an end for the wrong level
  // a second, right one is refused as well. A new start is needed first.
  if (!std::exchange(loggingStageEvent_, false)) {
    TSNLogger::LogWarning("AnalyticsManager.EndStageEvent:: First, you should call startStageEvent");
    return false;
  }
  if (level != lastPlayedLevel_) {
    TSNLogger::LogWarning(fmt::format("AnalyticsManager.EndStageEvent:: level:{} Should be lastPlayedLevel:{}!!!",
                                      level, lastPlayedLevel_));
    return false;
  }
  // A lost level skips this event and still sends LEVEL_END, whose result is the one returned.
  if (isCleared && level >= 1 && level <= Constants::MAX_FUNNEL_LEVEL)
    AnalyticsHelper::LogEvent(Constants::CLEARED_LEVEL + std::to_string(level), 1);
  return AnalyticsHelper::LogEvent(Constants::FirRecommendEvents::LEVEL_END, ANALYTICS_TYPE::FIREBASE,
                                   {{"level_name", Profile::LastStageName()}});
}

// ---- sessions ----

void AnalyticsManager::OnApplicationPause(bool paused) {
  isApplicationPaused_ = paused;
  if (paused) return OnEndSession();
  // The exchange takes the whole list out first, so the loop doesn't walk a vector that may grow
  // meanwhile. An event added during the replay waits for the next return to the game.
  for (AnalyticsInfo& event : std::exchange(analyticsInfos, {}))
    AnalyticsHelper::LogEvent(event.eventName, event.analyticsType, event.parameters);
}

void AnalyticsManager::OnApplicationQuit() {
  // A pause has already ended the session, so quitting from the background must not count it a
  // second time.
  if (!isApplicationPaused_) OnEndSession();
}

void AnalyticsManager::OnEndSession() {
  TSNLogger::Log("AnalyticsManager.OnEndSession");
  Profile::SetAccumSessionTime(Profile::AccumSessionTime());
  // The counters rise whether or not the event below may be sent, as its result is not looked at.
  Profile::AccumSessionCount.Set(Profile::AccumSessionCount.Get() + 1);
  Profile::SetDailySessionCount(Profile::DailySessionCount() + 1);
  // The values go by position, so their order is part of the event's meaning.
  // AnalyticsFletchelSender knows this event by its name and sends it at once.
  AnalyticsHelper::LogEvent(Constants::SESSION_EVENT, Profile::ElapseTime(), Profile::DailySessionTime(),
                            Profile::UsedMemory(), Profile::FPS(), engine::Device::Current().settings.frameRate);
  // Read after the count was raised, so it includes the session that just ended: the third of the
  // day gives 3.
  ActionEventManager::SetValue(Constants::AEO_Events::SESSION, Profile::DailySessionCount());
}

}  // namespace analytics
