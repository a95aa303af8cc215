#include "play/popups/ContinuePopup.h"

#include <algorithm>
#include <array>

#include "engine/draw/Text.h"
#include "puzzle/level/Root.h"
#include "ui/widgets/MessageSystem.h"
#include "wallet/Wallet.h"

// A continue that cost nothing does not raise the price of the next.
static int PaidContinues(int retryCount, bool anyWasFree) { return anyWasFree ? retryCount - 1 : retryCount; }

int ContinuePopup::PriceOf(int retryCount, bool isFreeContinueOrRewardContinue) {
  static constexpr std::array prices{70, 140, 210, 280, 350};
  const int step = std::clamp(PaidContinues(retryCount, isFreeContinueOrRewardContinue), 0, 4);
  return prices.at(static_cast<std::size_t>(step));
}

void ContinuePopup::OnOpen(const ContinueQuestion& attempt) {
  const Data::LevelData& level = Root::Data().currentLevel;
  DressHard(level.isHardLevel, bg, titleBG, {});
  ShowGoals(missions, level, [&](PuzzleMission& view, std::size_t i) {
    view.SetCountChange(std::max(attempt.missions.at(i)->count, 0));
  });
  missionArea->SetActive(true);
  alertArea->SetActive(false);

  Data::UserData& user = Root::Data().userdata;
  isValidFree_ = !user.record().isFirstContinue;
  if (isValidFree_) {
    user.record().isFirstContinue = true;
    user.SaveContext();
  }
  price_ = PriceOf(attempt.retryCount, attempt.isFreeContinueOrRewardContinue);
  price->SetText(isValidFree_ ? "Free" : std::to_string(price_));
  coin->SetActive(!isValidFree_);
  ShowReward(PaidContinues(attempt.retryCount, attempt.isFreeContinueOrRewardContinue));
  CoAnimationCharacterUI();
}

// One more kind with each paid continue, from the fourth on two of each.
void ContinuePopup::ShowReward(int paidContinues) {
  continueReward->SetActive(paidContinues >= 1);
  for (std::size_t i = 0; i < continueRewardList.size(); ++i) {
    continueRewardList[i]->SetActive(static_cast<int>(i) < paidContinues);
    rewardCounts.at(i)->SetText(paidContinues > 3 ? "2" : "1");
  }
}

// ---- motion ----

Routine ContinuePopup::CoAnimationCharacterUI() {
  character->SetScale(0);
  bgIn->SetScale(0);
  co_await Seconds(0.2f);
  ScaleTo(character, 1, 0.2f).Eased(Ease::InOutCirc);
  co_await Seconds(0.25f);
  ScaleTo(bgIn, 1, 0.2f).Eased(Ease::InOutCirc);
}

Routine ContinuePopup::CoMissionAnimation() {
  ScaleTo(bgIn, 0, 0.15f);
  co_await Seconds(0.15f);
  missionArea->SetActive(false);
  alertArea->SetActive(true);
  loseIcons->Show();
  ScaleTo(bgIn, 1, 0.15f).Eased(Ease::InOutCirc);
}

// ---- answers ----

void ContinuePopup::OnClickOK() {
  if (isValidFree_) return Close(ContinueType::Free);
  if (Wallet::GetItemCount("lumicoin") < price_) return MessageSystem::Instance()->ShowMessage("Not enough coins!");
  Wallet::Use("lumicoin", price_, "Continue");
  Close(ContinueType::Coin);
}

void ContinuePopup::OnClickNo() {
  if (alertArea->IsActiveItself()) return Close(ContinueType::Cancel);
  CoMissionAnimation();
}
