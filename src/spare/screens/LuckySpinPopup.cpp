/*
 * Runs the wheel popup from choosing a look to handing over the prize. Dress sets up the free or
 * the coin wheel, Spin draws a field and settles it through LuckySpin::Turn, and CoSpin then only
 * plays out a result that is already fixed. ShowPrize reveals it, and claiming leads back to Dress
 * with the coin wheel. The wheel's angle, the fields and the prize are shared between these steps.
 */
#include "spare/screens/LuckySpinPopup.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "ads/RewardVideo.h"
#include "analytics/AnalyticsHelper.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "foundation/ZDSoundHelper.h"
#include "outgame/StoreQuestions.h"
#include "rewards/RewardAnimation.h"
#include "rewards/RewardItemHandler.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

void LuckySpinPopup::OnOpen(const LuckySpinQuestion& question) {
  // Comes first, because TurnWheel looks up the fields that Dress sets.
  Dress(question.isFree);
  TurnWheel(0);
}

// ---- the two wheels ----

void LuckySpinPopup::Dress(bool isFree) {
  struct Look {
    const char *title, *description, *background, *shine, *wheel, *frame, *pointer;
  };
  static constexpr Look free{"Lucky spin time!",     "Spin Daily!\nAnd get awesome rewards!",
                             "bg_luckySpin",         "bg_shine_luckySpinx2",
                             "img_luckySpin_bottom", "img_luckySpin_top",
                             "img_luckySpin_pointer"};
  static constexpr Look paid{"Coin spin time!",      "Coin Spin!\nGet awesome rewards!", "bg_bonusSpinV2",
                             "bg_shine_bonusSpinx3", "img_bonusSpin_bottomV2",           "img_bonusSpin_topV2",
                             "img_bonusSpin_pointer"};
  const Look& look = isFree ? free : paid;
  isFree_ = isFree;
  fields_ = LuckySpin::Fields(isFree);
  // The price is fixed in the name here. By the time Spin logs a coin turn, Price() may already be
  // that of the next one.
  eventName_ = isFree ? "daily_spin_FS" : "daily_spin_CS_" + std::to_string(LuckySpin::Price());
  spinTitle->SetText(look.title);
  description->SetText(look.description);
  background->SetSprite(look.background);
  shine->SetSprite(look.shine);
  wheel->SetSprite(look.wheel);
  frame->SetSprite(look.frame);
  pointer->SetSprite(look.pointer);
  spinPrice->SetText(isFree ? "Spin!" : std::to_string(LuckySpin::Price()));
  coin->SetActive(!isFree);
  lumi->Play("idle");
  LayOutFields();
  rewardRoot->SetActive(false);
  clearPaper->SetActive(false);
  // CoSpin hides these two buttons, and this brings them back after a claim.
  spinBtn->SetActive(true);
  closeBtn->SetActive(true);
}

// Each prize stands in the middle of its field, its foot to the hub.
void LuckySpinPopup::LayOutFields() {
  constexpr float radius = 176;
  for (std::size_t i = 0; i < items.size(); ++i) {
    // The coin wheel has nine fields and the free one eight, so a spare item is hidden.
    items[i]->SetActive(i < fields_.size());
    if (i >= fields_.size()) continue;
    const LuckySpin::Field& field = fields_[i];
    // The last field ends at 360. On the free wheel it starts at 315, so its middle is 337.5.
    const float end = i + 1 < fields_.size() ? fields_[i + 1].angle : 360, middle = (field.angle + end) / 2;
    const float turn = middle * std::numbers::pi_v<float> / 180;
    // Angles run clockwise from the top, hence sine for x and cosine for y: a middle of 22.5
    // degrees lies at about (67, 163).
    items[i]->GetRect().SetAnchoredPosition(Vec2{std::sin(turn), std::cos(turn)} * radius);
    items[i]->SetAngle(-middle);
    // Each item needs an image and a text below it, since front() of an empty list is undefined.
    items[i]->GetBelow<engine::Image>().front()->SetSprite(field.picture);
    const Ref<engine::Text> count = items[i]->GetBelow<engine::Text>().front();
    const bool isTime = Item::IsUnlimited(field.item);
    // Time reads as "30m", a single piece has no label, and two read as "x2".
    count->SetText(isTime             ? std::to_string(field.count) + "m"
                   : field.count == 1 ? ""
                                      : "x" + std::to_string(field.count));
  }
}

// ---- a turn ----

void LuckySpinPopup::OnClickSpin() { Spin(isFree_ ? LuckySpin::Cost::Nothing : LuckySpin::Cost::Coins); }

Routine LuckySpinPopup::OnClickVideoAds() {
  const auto result = co_await WatchVideo("LuckySpinPopup", {.watched = "DailySpin", .step = "Impression"});
  // Without a fully successful video nothing is drawn, counted or paid.
  if (result != LogHelperDataSource::ChanceResult::Success) co_return;
  AnalyticsHelper::LogEvent("BS_reward_impression", 1);
  Spin(LuckySpin::Cost::Video);
}

void LuckySpinPopup::Spin(LuckySpin::Cost cost) {
  // The draw comes before payment because Turn needs the prize. If the cost cannot be had, the
  // draw is dropped: the free wheel gives way to the coin wheel, and the coin wheel leads to the
  // store.
  const std::size_t drawn = LuckySpin::Draw(fields_);
  prize_ = LuckySpin::Turn(fields_[drawn], cost);
  if (prize_.empty()) return isFree_ ? Dress(false) : Ask(StoreQuestion{});
  // Logged after Turn, so the coin count in the event already includes the cost and the prize.
  Log(true, std::to_string(drawn));
  CoSpin(drawn);
}

// Quick at once, the last turn slow.
static std::shared_ptr<const engine::Curve> SpinAnimCurve() {
  return std::make_shared<engine::Curve>(engine::Curve{{{0, 0, 0, 2.4f}, {1, 1, 0, 0}}});
}

Routine LuckySpinPopup::CoSpin(std::size_t field) {
  constexpr float margin = 5;  // from the field's borders
  engine::Random& random = World::Current().random;
  const float end = field + 1 < fields_.size() ? fields_[field + 1].angle : 360;
  const int turns = random.Range(5, 7);
  // Whole turns plus a place inside the drawn field. For the free field from 270 to 315 and five
  // turns, it rests between 2075 and 2110.
  const float rest = static_cast<float>(turns) * 360 + random.Range(fields_[field].angle + margin, end - margin);

  // Hidden until the wheel has stopped, so that no second turn can start; OnBackButton also goes
  // by the close button.
  spinBtn->SetActive(false);
  videoBtn->SetActive(false);
  closeBtn->SetActive(false);
  lumi->Play("happy");
  ZDSoundHelper::Play("daily_wheel");
  const float seconds = static_cast<float>(turns) + random.Value();
  // Starts from the angle where the wheel last stood, and goes on to the prize only when the count
  // has ended.
  co_await engine::CountTo(Ref(this), angle_, rest, seconds, [this](float angle) { TurnWheel(angle); })
      .Eased(SpinAnimCurve())
      .Ended();
  ShowPrize();
}

// The pointer flicks at each border that passes.
void LuckySpinPopup::TurnWheel(float angle) {
  const auto fieldAt = [this](float at) {
    const float place = std::fmod(at, 360.0f);
    // Counts the fields that begin at or before this place, which numbers the one under the
    // pointer from 1: on the free wheel, 100 degrees gives 3. This relies on rising angles.
    return std::ranges::count_if(fields_, [&](const LuckySpin::Field& field) { return field.angle <= place; });
  };
  if (fieldAt(angle) != fieldAt(angle_)) {
    // A flick still under way is ended first, so that two do not pull at the pointer together.
    World::Current().tweens.Kill(&pointer->Object());
    TurnTo(&pointer->Object(), 0, 0.25f).From(-24).Eased(Ease::OutBack);
  }
  // Kept below 360, so the next turn starts within the first round and runs forward through its
  // full turns.
  angle_ = std::fmod(angle, 360.0f);
  wheel->Object().SetAngle(angle);
}

void LuckySpinPopup::ShowPrize() {
  ZDSoundHelper::Play("spinReward");
  RewardItemHandler::ShowRow(rewards, prize_);
  // Only for several prizes at once, as the jackpot gives.
  clearPaper->SetActive(prize_.size() > 1);
  rewardRoot->SetActive(true);
}

// The player has it already, and may go on for coins.
void LuckySpinPopup::OnClickClaim() {
  // Clears the reward and reads the new price. prize_ is left as it is, so the animation below can
  // still show it; nothing is paid here.
  Dress(false);
  Ask(RewardAnimationQuestion{.rewards = FlyingHome(prize_, spinBtn)});
}

// ---- leaving ----

void LuckySpinPopup::OnBackButton(bool& offPrevUI) {
  // From the start of a turn until the claim the close button is hidden, and the back button then
  // does nothing.
  if (closeBtn->IsActiveItself()) UIBase::OnBackButton(offPrevUI);
}

// Leaving is logged under the name of the wheel last shown, with 0 in place of 1 and no field.
void LuckySpinPopup::OnPreExit() { Log(false, ""); }

void LuckySpinPopup::Log(bool isSpin, const std::string& field) const {
  AnalyticsHelper::LogEvent(eventName_, isSpin ? 1 : 0, Wallet::GetItemCount(Item::Coins), field);
}
