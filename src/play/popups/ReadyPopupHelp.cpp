// Help for a hard level: offered once by the popup itself, and from then on by a sign in it.

#include "account/SaveYourProgressQuestion.h"
#include "engine/draw/Text.h"
#include "play/popups/ReadyPopup.h"
#include "player/Root.h"
#include "store/OfferQuestions.h"
#include "time/TimerManager.h"
#include "time/TimerTypeImpl.h"

static bool IsRunning(const TimerType& timer) { return TimerManager::Instance().IsRunning(timer); }

// Common to the sign and the first offer: never on a retry, and not while the pause set by
// PauseHelp lasts.
bool ReadyPopup::IsHelpOffered() const {
  return !isTryAgain_ && IsHardLevel() && !IsRunning(TimerTypeImpl::HardLevelPackage_Banner);
}

void ReadyPopup::SetHardLevelBanner() {
  Data::Root& root = Root::Data();
  const int lastOffered = root.userdata.record().hardLevelPackageShownLevel;
  // The sign needs the stage that OfferHelpOnce has recorded, so it is still hidden when OnOpen
  // first asks. The place goes to dataSync only while the sign is hidden.
  const bool isShown = IsHelpOffered() && lastOffered == root.currentLevel.stage;
  hardlevelBanner->SetActive(isShown);
  dataSync->SetActive(!isShown && SaveYourProgressQuestion::IsDue());
}

void ReadyPopup::OnClickDataSync() { Ask(SaveYourProgressQuestion{}, Ref(this), &ReadyPopup::SetHardLevelBanner); }

void ReadyPopup::OfferHelpOnce() {
  Data::UserData& user = Root::Data().userdata;
  const int stage = Root::Data().currentLevel.stage;
  // With stage 20 recorded, stages up to 20 don't open the offer again, while a hard stage 25
  // does.
  if (!IsHelpOffered() || user.record().hardLevelPackageShownLevel >= stage ||
      IsRunning(TimerTypeImpl::HardLevelPackage_Block))
    return;
  // Must be set before the offer opens, because SetHardLevelBanner compares with it afterwards.
  user.Change()->hardLevelPackageShownLevel = stage;
  OnClickHardLevelBanner();
}

Routine ReadyPopup::OnClickHardLevelBanner() {
  auto goods = co_await Asked(OfferQuestion{.screen = "HardLevelPackagePopup"});
  // Runs after a refusal too, which is how the sign first appears.
  SetHardLevelBanner();
  RefreshAllBoosterIcons();
  if (goods.empty()) co_return;
  for (RewardAnimationData& item : goods) {
    // Goods fly to the play button unless a booster icon of the same name is found below.
    item.to = &playBtnText->Object();
    for (const Ref<BoosterIcon>& icon : boosterIcons)
      if (item.itemId == icon->boosterName) item.to = &icon->Object();
  }
  Ask(RewardAnimationQuestion{.rewards = std::move(goods)});
}

// Whoever plays without it is left in peace for a while.
void ReadyPopup::PauseHelp() {
  constexpr int minutes = 15;
  const TimerType& timer = TimerTypeImpl::HardLevelPackage_Banner;
  // A running timer is not started again: pressing play after 10 minutes leaves 5, not 15.
  if (IsHardLevel() && !IsRunning(timer)) TimerManager::Instance().AddTimer(timer, minutes);
}
