#include "play/OfferAfterWin.h"

#include "engine/data/Preferences.h"
#include "net/TimerManager.h"
#include "puzzle/level/PlannerBuild.h"
#include "puzzle/level/Root.h"
#include "rewards/TimerTypeImpl.h"
#include "session/Director.h"

// At the end of each episode, once.
static bool TakeEpisodeMaster(int stage) {
  constexpr int minutes = 180;
  Data::UserData& user = Root::Data().userdata;
  const int episode = stage / PlannerBuild::levelsPerEpisode;
  const bool isLastOfEpisode = (stage + 1) % PlannerBuild::levelsPerEpisode == 0;
  if (!isLastOfEpisode || episode < user.record().episodeMasterPackageLastEpisode) return false;
  user.record().episodeMasterPackageLastEpisode = episode + 1;
  user.SaveContext();
  TimerManager& timers = TimerManager::Instance();
  const TimerType& timer = TimerTypeImpl::EpisodeMasterPackage_Remain;
  if (!timers.IsRunning(timer)) timers.AddTimer(timer, minutes);
  return true;
}

std::optional<OfferQuestion> TakeOfferAfterWin() {
  constexpr int lastLevelOfBeginners = 18;
  const int stage = Root::Data().currentLevel.stage;
  if (Director::Instance().IsChampionsLeague) return {};
  if (stage == lastLevelOfBeginners && engine::Preferences::GetText("buyBeginner") != "true")
    return OfferQuestion{"BeginnerPopup"};
  if (TakeEpisodeMaster(stage)) return OfferQuestion{"EpisodeMasterPackagePopup"};
  return {};
}
