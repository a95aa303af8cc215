/*
 * Offers another try after a failed attempt, for coins, for a video or free, and warns before the
 * player gives up. OnOpen settles the price, the free flag and the rewards, and the button
 * handlers work from those stored values. The paths that accept do their payment and logging first
 * and then close with the matching ContinueType. Declining takes two presses: the first swaps the
 * goals for what is at stake, the second may bring a last offer and otherwise cancels; if that
 * offer is taken, this popup stays open.
 */
#include "play/popups/ContinuePopup.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "ads/RewardVideo.h"
#include "analytics/AnalyticsHelper.h"
#include "engine/data/Date.h"
#include "engine/data/Preferences.h"
#include "engine/data/Text.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "foundation/ScreenLock.h"
#include "gamelog/LogHelper.h"
#include "outgame/StoreQuestions.h"
#include "play/popups/DontGiveUpPopup.h"
#include "player/Root.h"
#include "rewards/EarnAndSpend.h"
#include "store/purchase/Mercan.h"
#include "ui/widgets/MessageSystem.h"
#include "utilities/DayCount.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

using engine::Preferences;
using Log = LogHelperDataSource;

// Indexed by the number of paid continues. SendContinueCoinLog finds the step again by its price,
// so no two may be equal.
static constexpr std::array prices{70, 140, 210, 280, 350};

static DayCount PaidToday() { return {"DailyContinuePurchase", engine::Date::Now()}; }

// ---- the offer ----

// A continue that cost nothing does not raise the price of the next.
static int PaidContinues(int retryCount, bool anyWasFree) { return anyWasFree ? retryCount - 1 : retryCount; }

int ContinuePopup::PriceOf(int retryCount, bool isFreeContinueOrRewardContinue) {
  // With retryCount 2 and a free one among them the step is 1, which costs 140. The clamp turns -1
  // into 0 and holds the price at 350 from the fifth step on.
  const int step = std::clamp(PaidContinues(retryCount, isFreeContinueOrRewardContinue), 0, 4);
  return prices.at(static_cast<std::size_t>(step));
}

void ContinuePopup::OnOpen(const ContinueQuestion& attempt) {
  attempt_ = attempt;
  const Data::LevelData& level = Root::Data().currentLevel;
  DressHard(bg, titleBG, {});
  ShowGoals(missions, level, [&](PuzzleMission& view, std::size_t i) {
    // A goal may be overshot, so what is left is not shown below 0.
    view.SetCountChange(std::max(attempt.goals.list.at(i).left, 0));
  });
  missionArea->SetActive(true);
  // OnClickNo takes an active alert area to mean that the warning was seen, so each opening must
  // start with it off.
  alertArea->SetActive(false);

  // Reads the flag and marks it in one step, already when the offer is shown, so declining uses up
  // the free continue too.
  isValidFree_ = !std::exchange(Root::Data().userdata.Change()->isFirstContinue, true);
  price_ = PriceOf(attempt.retryCount, attempt.isFreeContinueOrRewardContinue);
  price->SetText(isValidFree_ ? "Free" : std::to_string(price_));
  coin->SetActive(!isValidFree_);
  ShowReward(PaidContinues(attempt.retryCount, attempt.isFreeContinueOrRewardContinue));
  // Relies on attempt_ and isValidFree_, which are set above.
  const bool rewardChance = MayWatchVideo();
  btnVideoAds->SetActive(rewardChance);
  if (rewardChance)
    offer_.Begin(Log::ChanceZone::Continue, Log::ChanceType::Event_Exposure, "WatchAd", attempt.retryCount);
  AnalyticsHelper::LogEvent("NContinueImpression", std::to_string(attempt.retryCount + 1), "0",
                            attempt.isFreeContinueOrRewardContinue ? "True" : "False");
  CoAnimationCharacterUI();
}

// With the first paid offer of an attempt, to whoever has bought nothing lately.
bool ContinuePopup::MayWatchVideo() const {
  // A purchase 3 days ago still counts as recent, one 4 days ago no longer does.
  constexpr int daysOfThanks = 4;
  const bool hasPaidLately =
      Preferences::GetText("IsIapPurchase") == "true" && Mercan::DaysSinceLastPurchase() < daysOfThanks;
  return !isValidFree_ && attempt_.retryCount == 0 && !attempt_.isFreeContinueOrRewardContinue && !hasPaidLately &&
         PaidToday().Get() == 0;
}

// One more kind with each paid continue, from the fourth on two of each.
void ContinuePopup::ShowReward(int paidContinues) {
  continueReward->SetActive(paidContinues >= 1);
  for (std::size_t i = 0; i < continueRewardList.size(); ++i) {
    // With 2 paid continues the first two kinds show, one of each; with 4 the count on each turns
    // to 2.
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

// What would be lost takes the place of the goals, and is seen before the next press can lose it.
Routine ContinuePopup::CoMissionAnimation() {
  // Held until the routine ends. The areas are swapped while bgIn is at scale 0, so the change
  // itself is not seen.
  const utility::ScreenLock lock;
  ScaleTo(bgIn, 0, 0.15f);
  co_await Seconds(0.15f);
  missionArea->SetActive(false);
  alertArea->SetActive(true);
  loseIcons->Show(attempt_.atStake);
  ScaleTo(bgIn, 1, 0.15f).Eased(Ease::InOutCirc);
  co_await Seconds(0.4f);
}

// ---- answers ----

Routine ContinuePopup::CoFindCoins() {
  co_await Asked(StoreQuestion{});
  // Nothing is bought here: with enough coins now, the player presses the button again.
  if (Wallet::GetItemCount(Item::Coins) < price_) MessageSystem::Instance()->ShowMessage("Not enough coins!");
}

Routine ContinuePopup::OnClickOK() {
  const int number = attempt_.retryCount + 1;
  if (isValidFree_) {
    LogHelper::CustomMercanLog(LogHelper::GetTransactionId(), Log::Status::Use, Log::Where::Continue_Free, Item::Coins,
                               0, number);
    Close(ContinueType::Free);
    co_return;
  }
  // Failing to spend leads to the store and leaves the popup open, with nothing counted or logged
  // as paid.
  if (!Spend(Where::Continue.Number(number), {{Item::Coins, price_}})) {
    CoFindCoins();
    co_return;
  }
  // MayWatchVideo reads this count, so one paid continue ends the video offers for the day.
  PaidToday().Raise();
  SendContinueCoinLog("coin");
  // The coins are already spent, so input stays locked through the wait, or a second press could
  // pay again.
  const utility::ScreenLock lock;
  co_await Seconds(0.4f);  // the coins leave the counter
  Close(ContinueType::Coin);
}

Routine ContinuePopup::OnClickVideoAds() {
  offer_.Try(Log::ChanceStatus::Reward, "ContinueRewardAd");
  const Log::ChanceResult result = co_await WatchVideo("ContinuePopup", {"ContinuePopup"});
  offer_.SetResult(result);
  // Without a success the popup stays open, and the other answers can still be chosen.
  if (result != Log::ChanceResult::Success) co_return;
  // Both entries share one transaction: the video earns the worth of the price, and the continue
  // uses it up at once.
  const std::string transaction = LogHelper::GetTransactionId();
  for (const Log::Status status : {Log::Status::Earn_ad, Log::Status::Use})
    LogHelper::CustomMercanLog(transaction, status, Log::Where::Continue_AD, "inst_lumicoin",
                               static_cast<float>(price_), attempt_.retryCount + 1);
  SendContinueCoinLog("reward");
  Close(ContinueType::Video);
}

// It takes the place of this popup, which comes back only for whoever has taken it.
Task<bool> ContinuePopup::MakeLastOffer() {
  constexpr float seconds = 0.15f;
  // If the offer is refused the background stays at 0, which StartExitAnimation takes as its sign
  // to skip the animation.
  FadeTo(&bg->Object(), 0, seconds);
  const bool isTaken = co_await Asked(DontGiveUpQuestion{});
  if (isTaken) FadeTo(&bg->Object(), 1, seconds);
  co_return isTaken;
}

// Where the last offer has taken its place, nothing of it is left that could go.
void ContinuePopup::StartExitAnimation(std::function<void()> endCallback) {
  if (bg->Object().alpha > 0) return UIBase::StartExitAnimation(std::move(endCallback));
  // Still has to be called, since it is what tells the caller that the exit is over.
  endCallback();
}

// Whoever takes the last offer may still go on.
Routine ContinuePopup::OnClickNo() {
  if (!alertArea->IsActiveItself()) {
    CoMissionAnimation();
    co_return;
  }
  if (DontGiveUpPopup::IsDue() && co_await MakeLastOffer()) co_return;
  AnalyticsHelper::LogEvent("NContinueFail", std::to_string(attempt_.retryCount + 1), Wallet::GetItemCount(Item::Coins),
                            attempt_.isFreeContinueOrRewardContinue ? "True" : "False");
  Close(ContinueType::Cancel);
}

void ContinuePopup::SendContinueCoinLog(const char* rewardType) const {
  // Turns the price back into a step counted from 1: 210 stands at index 2 and gives 3, as in
  // "continue_3_coin". PriceOf takes price_ from the same list, so it is found.
  const auto step = std::ranges::find(prices, price_) - prices.begin() + 1;
  const std::string event = fmt::format("continue_{}_{}", step, rewardType);
  AnalyticsHelper::LogEvent(event, ANALYTICS_TYPE::ALL, {{event, "1"}});
}
