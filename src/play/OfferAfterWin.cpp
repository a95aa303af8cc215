/*
 * Chooses at most one sale after a win, in a fixed order: beginners' offer, end of an episode,
 * daily bundle. The choice is no mere question: the episode and bundle functions store that their
 * offer was taken, so a second call for the same win can answer differently. As the first match
 * returns, offers further down are not used up.
 */
#include "play/OfferAfterWin.h"

#include "engine/data/Preferences.h"
#include "player/PathProgress.h"
#include "player/PlannerBuild.h"
#include "player/Root.h"
#include "session/Course.h"
#include "session/Director.h"
#include "store/purchase/UserGradeInfo.h"
#include "time/ServerTime.h"
#include "time/TimerManager.h"
#include "time/TimerTypeImpl.h"

using engine::Preferences;

// At the end of each episode, once.
static bool TakeEpisodeMaster(int stage) {
  constexpr int minutes = 180;
  Data::UserData& user = Root::Data().userdata;
  // With 20 levels to an episode, stage 39 is the last of episode 1. The record then becomes 2,
  // and winning that stage again gives nothing, since 1 is below 2.
  const int episode = stage / PlannerBuild::levelsPerEpisode;
  const bool isLastOfEpisode = (stage + 1) % PlannerBuild::levelsPerEpisode == 0;
  if (!isLastOfEpisode || episode < user.record().episodeMasterPackageLastEpisode) return false;
  user.Change()->episodeMasterPackageLastEpisode = episode + 1;
  TimerManager& timers = TimerManager::Instance();
  const TimerType& timer = TimerTypeImpl::EpisodeMasterPackage_Remain;
  // A timer that already runs keeps its remaining time.
  if (!timers.IsRunning(timer)) timers.AddTimer(timer, minutes);
  return true;
}

// Once a day, with the first level won, for those who have bought before: more to whoever buys more.
static const char* TakeDailyBundle() {
  constexpr int firstLevels = 20;
  const Director& director = Director::Instance();
  // All three must hold: first session of the day, first level cleared, and progress beyond level
  // 20.
  if (director.TodaySessionCount != 1 || director.LevelClearCount != 1 || PathProgress::LastLevel() <= firstLevels)
    return nullptr;
  const USER_GRADE grade = UserGradeInfo::GetUserGrade();
  if (grade == USER_GRADE::CHURN_PU || grade == USER_GRADE::NON_PU) return nullptr;
  const bool isGoodCustomer = grade == USER_GRADE::VVIPS || grade == USER_GRADE::VIPS;
  // Each bundle has its own date, so one does not use up the other.
  const char* shownOn = isGoodCustomer ? "DazBundlePopupShowDate" : "VezaveBundlePopupShowDate";
  const std::string today = ServerTime::LocalNow().Text("yyyyMMdd");
  // Dates are compared as text, by local time, so a new day makes the bundle due again.
  if (Preferences::GetText(shownOn) == today) return nullptr;
  Preferences::SetText(shownOn, today);
  return isGoodCustomer ? "DazBundlePopup" : "VezaveBundlePopup";
}

static bool IsBeginnerDue(int stage) {
  constexpr int lastLevelOfBeginners = 18, lastChance = 44;
  if (Preferences::GetText("buyBeginner") == "true") return false;
  // Stage 18 offers it to everyone who has not bought it, stage 44 only to the grade NEWBIES.
  return stage == lastLevelOfBeginners || (stage == lastChance && UserGradeInfo::GetUserGrade() == USER_GRADE::NEWBIES);
}

std::optional<OfferQuestion> TakeOfferAfterWin() {
  const int stage = Root::Data().currentLevel.stage;
  // Leaves before anything is stored, so courses without records use up no offer.
  if (!Course::Current().keepsRecord) return {};
  if (IsBeginnerDue(stage)) return OfferQuestion{.screen = "BeginnerPopup"};
  // After the last level of all, the league has the first word; the offer's sign waits in the lobby.
  if (TakeEpisodeMaster(stage) && stage + 1 < PlannerBuild::LastLevelNumber())
    return OfferQuestion{.screen = "EpisodeMasterPackagePopup"};
  // The very last level gets here too, its episode already stored and its timer started, and may
  // still bring a bundle.
  if (const char* bundle = TakeDailyBundle()) return OfferQuestion{.screen = bundle};
  return {};
}
