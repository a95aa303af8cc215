#include "play/popups/FreeBoosterPopup.h"

#include "ads/RewardVideo.h"
#include "gamelog/LogHelper.h"
#include "puzzle/level/Root.h"
#include "session/Director.h"
#include "ui/screens/PressSound.h"

using Log = LogHelperDataSource;

bool FreeBoosterQuestion::IsDue() {
  const Director& director = Director::Instance();
  return Root::Data().LastLevel() > 5 && director.FreeBoosterNoThanksCount <= 1 && director.UseFreeBooster;
}

void FreeBoosterPopup::OnOpen(const FreeBoosterQuestion& question) {
  zone_ = question.zone;
  result_ = Log::ChanceResult::None;
  isTried_ = false;
  LogHelper::StartChanceTimer();
}

Routine FreeBoosterPopup::OnClickVideoAD() {
  isTried_ = true;
  result_ = co_await WatchVideo("FreeBoosterPopup", "FreeBooster");
  if (result_ != Log::ChanceResult::Success) co_return;
  Director::Instance().FreeBoosterNoThanksCount = 0;
  Close(READY_BOOSTER::ON);
}

void FreeBoosterPopup::OnClickNoThanks() {
  ++Director::Instance().FreeBoosterNoThanksCount;
  Close(READY_BOOSTER::OFF);
}

void FreeBoosterPopup::OnBackButton(bool&) {
  const PressSound sound;
  OnClickNoThanks();
}

// A video that ends later is no answer any more.
void FreeBoosterPopup::OnPreExit() {
  StopRoutines();
  LogHelper::CustomChanceInfoLog(isTried_ ? Log::ChanceStatus::Reward : Log::ChanceStatus::Chance,
                                 Log::ChanceType::Event_Exposure, zone_, isTried_ ? "FreeBoosterRewardAd" : "",
                                 LogHelper::GetChanceTime(), result_, LogHelper::GetActionTime());
}
