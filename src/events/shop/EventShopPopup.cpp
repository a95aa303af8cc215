/*
 * Shows the event shop from EventShopManager's info and sends each purchase through
 * EventShopLedger. An answer changes the info at once, while the gauge keeps its own count: CoFly
 * raises targetGiftCount_ on landing and CoFillGauge moves currGiftCount_ after it. RefreshAllUI
 * ends in CheckGift, which holds the gift back while flights_, isGaugeRunning_ or isSelling_ say
 * that something is under way. Leaving by ClosePopup answers the question with the goods not yet
 * seen.
 */
#include "events/shop/EventShopPopup.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Preferences.h"
#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "events/shop/EventShopGoodsItem.h"
#include "events/shop/EventShopLedger.h"
#include "events/shop/service/EventShopManager.h"
#include "foundation/ZDSoundHelper.h"
#include "outgame/CountdownText.h"
#include "rewards/Claims.h"
#include "rewards/RewardItemHandler.h"
#include "store/Sale.h"
#include "time/ServerTime.h"
#include "ui/covers/CommonTwoButtonPopup.h"
#include "ui/covers/LoadingIndicator.h"
#include "ui/screens/PressSound.h"
#include "ui/widgets/MessageSystem.h"
#include "utilities/ObjectPoolManager.h"

using engine::Preferences;

static constexpr const char* flyingGoods = "RezidUderuvBuyEffect";

static const EventShopInfo& Info() { return EventShopManager::Instance().info; }

static std::size_t BoughtCount() {
  return static_cast<std::size_t>(std::ranges::count(Info().Shown(), true, &EventShopInfo::Goods::isBought));
}
// With nothing shown this is true, as 0 equals 0, so CheckGift tests for an empty shop by itself.
static bool HasAll() { return BoughtCount() == Info().Shown().size(); }
static std::int64_t Now() { return ServerTime::Now().UnixMilliseconds(); }

// The spinner goes whatever becomes of the popup.
template <class T>
static Task<T> WithIndicator(Task<T> answer) {
  LoadingIndicator::ShowIndicator();
  T value = co_await answer;
  LoadingIndicator::HideIndicator();
  co_return value;
}

// ---- what is seen ----

void EventShopPopup::OnOpen(const EventShopQuestion& question) {
  referrer_ = question.referrer;
  // A flight or gauge stopped by OnPreExit never reaches the line that clears its own mark, and
  // one left over would hold back the gift for good.
  isGaugeRunning_ = isTimerFinished_ = isSelling_ = false;
  flights_ = 0;
  currGiftCount_ = targetGiftCount_ = static_cast<float>(BoughtCount());
  if (!ObjectPoolManager::Instance()->Contains(flyingGoods))
    ObjectPoolManager::Instance()->RegisterPool(flyingGoods, buyEffect);
  // Hidden before RefreshAllUI, whose CheckGift may already ask for a gift that is still owed and
  // bring the chest back.
  chestEffect->SetActive(false);
  RefreshAllUI();
  ShowTimeLeft();
  Preferences::SetText("EventShop_LastPoppedNormalTime", std::to_string(Info().eventEndTime));
}

void EventShopPopup::RefreshAllUI() {
  const bool hasAll = HasAll();
  teddyCoin->SetText(std::to_string(Info().eventCoin));
  RefreshRewardProgress();
  for (std::size_t i = 0; i < goodsItems.size(); ++i) {
    goodsItems[i]->Object().SetActive(i < Info().Shown().size());
    if (i < Info().Shown().size()) goodsItems[i]->UpdateData(Info().Shown()[i]);
  }
  engageText->SetText(hasAll ? "You did it! All the items have been exchanged!"
                             : "Exchange the Teddy Bears with the baby lumis for something nice!");
  buyAll->SetActive(!hasAll);
  RefreshProgressSpeech();
  CheckGift();
}

void EventShopPopup::RefreshProgressSpeech() {
  rewardProgressGo->SetActive(!Info().isRewarded);
  speechText->SetText(Info().isRewarded ? "See you again soon!"
                                        : "If you purchase them all,\nyou can receive a special gift.");
}

void EventShopPopup::RefreshRewardProgress() {
  const std::size_t count = Info().Shown().size();
  // An empty shop would divide by zero. The bar moves smoothly while the number is cut to whole
  // goods: 2.6 of 6 fills 0.43 and reads 2/6.
  rewardProgressImg->amount = count == 0 ? 0 : currGiftCount_ / static_cast<float>(count);
  rewardCount->SetText(fmt::format("{}/{}", static_cast<int>(currGiftCount_), count));
}

// Until bears are found no more; then, for the last time, until nothing can be had for them.
void EventShopPopup::ShowTimeLeft() {
  const std::int64_t end = Now() < Info().eventEndTime ? Info().eventEndTime : Info().eventClaimEndTime;
  timeText->CountTo(engine::Date::FromUnixMilliseconds(end));
}

void EventShopPopup::OnTimeOver() {
  isTimerFinished_ = true;
  RefreshAllUI();
  ShowTimeLeft();
}

// ---- buying ----

Routine EventShopPopup::OnClickBuyGoods(int place) {
  const auto index = static_cast<std::size_t>(place);
  if (index >= Info().Shown().size() || Info().Shown()[index].isBought) co_return;
  if (Info().eventCoin < Info().Shown()[index].cost) {
    MessageSystem::Instance()->ShowMessage("Not enough Teddy Bears!");
    co_return;
  }
  const bool isAnswered = co_await WithIndicator(EventShopLedger::Exchange(place));
  if (!isAnswered) MessageSystem::Instance()->ShowMessage(Claims::WhyNothingCame());
  // The goods may have been replaced during the wait, so the place is tested again. The flight
  // starts before RefreshAllUI: flights_ is then above 0, and CheckGift waits for the last goods
  // to land.
  if (index < Info().Shown().size() && Info().Shown()[index].isBought) CoFly(index);
  RefreshAllUI();
}

Routine EventShopPopup::OnClickBuyInApp() {
  // Listed before the sale, since afterwards nothing tells the goods just bought from the older
  // ones.
  std::vector<std::size_t> missing;
  for (std::size_t i = 0; i < Info().Shown().size(); ++i)
    if (!Info().Shown()[i].isBought) missing.push_back(i);
  EventShopLedger::NoteOffer();
  // Keeps CheckGift from opening the chest behind the store if the popup is redrawn meanwhile.
  isSelling_ = true;
  const Goods bought = co_await Sell({}, Key, "reziduderuv", referrer_);
  isSelling_ = false;
  EventShopLedger::AddUnseen(bought);
  if (!HasAll()) co_return;
  float delay = 0;
  // The exchange hands over the old delay, so the flights leave after 0, 0.15, 0.3 seconds and so
  // on.
  for (const std::size_t place : missing) CoFly(place, std::exchange(delay, delay + 0.15f));
  RefreshAllUI();
}

// ---- the way into the gauge ----

// From its place, round its own corner, to the end of the gauge.
Routine EventShopPopup::CoFly(std::size_t place, float delay) {
  constexpr float speed = 7;  // units of the world a second
  ++flights_;
  if (delay > 0) co_await Seconds(delay);
  const Vec3 start = goodsItems.at(place)->Object().WorldPosition(), end = gaugeEnd->WorldPosition();
  const Ref<SceneObject> flying = ObjectPoolManager::Instance()->GetObject(flyingGoods, buyEffectBaseNode);
  flying->SetScale(1);
  flying->SetWorldPosition(start);
  flying->GetBelow<engine::Image>().back()->SetSprite(goodsItems[place]->Sprite());
  // The time comes from the straight distance, not the bend: 14 units take 2 seconds.
  co_await FollowPath(flying, {start, buyEffectRoutes.at(place)->WorldPosition(), end}, (end - start).Length() / speed)
      .Eased(Ease::InOutSine)
      .Ended();
  ObjectPoolManager::Instance()->ReturnObject(flying);
  checkParticle->Play();
  PlaySoundCollectIn();
  --flights_;
  // Three goods behind gives a rate of 3 goods a second, one behind gives 2. The cap keeps the
  // gauge from passing the number shown.
  targetGiftCount_ = std::min(targetGiftCount_ + 1, static_cast<float>(Info().Shown().size()));
  // The further behind it is, the faster it follows.
  progressSpeedRate_ = (targetGiftCount_ - currGiftCount_) * 0.5f + 1.5f;
  // A gauge already running reads the new target itself; a second one would move it twice a frame.
  if (!std::exchange(isGaugeRunning_, true)) CoFillGauge();
}

// Goods that land together are heard once.
void EventShopPopup::PlaySoundCollectIn() {
  const double now = World::Current().clock.Real();
  if (now < soundEnd_) return;
  soundEnd_ = now + 1;
  ZDSoundHelper::Play("collection_in");
}

Routine EventShopPopup::CoFillGauge() {
  for (; currGiftCount_ < targetGiftCount_; co_await NextFrame()) {
    const float step = World::Current().clock.Delta() * progressSpeedRate_;
    currGiftCount_ = std::min(currGiftCount_ + step, targetGiftCount_);
    RefreshRewardProgress();
  }
  // Cleared first, or CheckGift would take the gauge for busy. With flights still out it does
  // nothing, and the last landing starts the gauge again.
  isGaugeRunning_ = false;
  CheckGift();
}

// ---- the gift ----

// Once everything has landed, and nothing hides it.
Routine EventShopPopup::CheckGift() {
  const bool isBusy = flights_ > 0 || isGaugeRunning_ || isSelling_;
  if (isBusy || Info().isRewarded || Info().Shown().empty() || !HasAll()) co_return;
  const Goods gift = co_await WithIndicator(EventShopLedger::TakeGift());
  // Not RefreshAllUI: that would call CheckGift again, and go on asking for as long as no gift
  // came.
  RefreshProgressSpeech();
  if (!gift.empty()) CoShowGift(gift);
}

// Needs at least one entry in goods, which CheckGift ensures, and shows the first. The chest opens
// at 0.6 seconds, the gift bursts out at 1.0 and the claim button follows at 1.7.
Routine EventShopPopup::CoShowGift(Goods goods) {
  constexpr float untilItOpens = 0.6f, untilItIsOpen = 0.4f, rest = 0.7f;
  gift->Object().SetScale(0);
  claim->SetActive(false);
  chestEffect->SetActive(true);
  chestEffectAnim->Play("arrive");
  co_await Seconds(untilItOpens);
  chestEffectAnim->Play("open");
  ZDSoundHelper::Play("starchest_shake", false, 1.3f);
  co_await Seconds(untilItIsOpen);
  ZDSoundHelper::Play("fanfare");
  giftBurst->Play();
  gift->SetItemIcon(goods.front().first, goods.front().second);
  ScaleTo(&gift->Object(), 1.6f, 0.4f).Eased(Ease::OutBack);
  co_await Seconds(rest);
  claim->SetActive(true);
  claim->SetScale(0);
  ScaleTo(claim, 1, 0.3f).Eased(Ease::OutBack);
}

void EventShopPopup::OnClaimReward() {
  chestEffect->SetActive(false);
  ClosePopup();
}

// ---- leaving ----

void EventShopPopup::ClosePopup() { Close(FlyingHome(EventShopLedger::TakeUnseen())); }

// Whoever leaves in the last days may be too late the next time.
Routine EventShopPopup::OnClickClose() {
  const bool isLastChance = !HasAll() && Now() >= Info().eventEndTime && Now() < Info().eventClaimEndTime;
  if (isLastChance) {
    const TwoButtonAnswer answer = co_await Asked(TwoButtonQuestion{
        .title = "Wait!",
        .message = "If you quit now, you'll miss your\nlast chance to exchange items\ntill the next event open!",
        .first = "Cancel",
        .second = "Quit"});
    if (answer != TwoButtonAnswer::Second) co_return;
    Preferences::SetText("EventShop_LastPoppedClaimTime", std::to_string(Info().eventClaimEndTime));
  }
  ClosePopup();
}

void EventShopPopup::OnBackButton(bool&) {
  if (isTimerFinished_) return;
  const PressSound sound;
  OnClickClose();
}

void EventShopPopup::OnPreExit() {
  // Stopped first, so no flight goes on moving an object that is back in the pool. The loop counts
  // on ReturnObject to take each child from this node.
  StopRoutines();
  while (!buyEffectBaseNode->Children().empty())
    ObjectPoolManager::Instance()->ReturnObject(buyEffectBaseNode->Children().front());
}
