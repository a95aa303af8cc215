/*
 * Offers a booster for a video and answers ON only when the video has succeeded. The count of
 * refusals lives in Director: declining raises it, a watched video sets it back to 0, and IsDue
 * reads it.
 */
#include "play/popups/FreeBoosterPopup.h"

#include "ads/RewardVideo.h"
#include "player/PathProgress.h"
#include "session/Director.h"
#include "ui/screens/PressSound.h"

using Log = LogHelperDataSource;

bool FreeBoosterQuestion::IsDue() {
  const Director& director = Director::Instance();
  // After two refusals the count is 2 and the offer stops; level 6 is the first reached level that
  // allows it.
  return PathProgress::LastLevel() > 5 && director.FreeBoosterNoThanksCount <= 1 && director.UseFreeBooster;
}

void FreeBoosterPopup::OnOpen(const FreeBoosterQuestion& question) {
  offer_.Begin(question.zone, Log::ChanceType::Event_Exposure);
}

Routine FreeBoosterPopup::OnClickVideoAD() {
  offer_.Try(Log::ChanceStatus::Reward, "FreeBoosterRewardAd");
  const Log::ChanceResult result = co_await WatchVideo("FreeBoosterPopup", {"FreeBooster"});
  offer_.SetResult(result);
  // A failed or broken-off video leaves the popup open and the count as it was.
  if (result != Log::ChanceResult::Success) co_return;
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
