/*
 * Plays the flight of rewards: OnOpen starts CoRun, which merges the list, lets CoCoins finish,
 * sends the other items through CoItems and closes the screen. Objects from Take stay in flying_
 * until Return gives them back to their pool, so that OnPostExit can collect what is still under
 * way. FlyLife and FlyHeart are static and need no open screen; FlyHeart returns its own object.
 * Targets can vanish during a flight, so they are tested again after the wait.
 */
#include "outgame/RewardAnimationV2.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "engine/draw/Text.h"
#include "foundation/ZDSoundHelper.h"
#include "outgame/CoinInfo.h"
#include "outgame/HeartInfo.h"
#include "outgame/OutgameMain.h"
#include "outgame/RewardAnimationItemHandler.h"
#include "outgame/TopMenu.h"
#include "ui/screens/SceneUIManager.h"
#include "utilities/ObjectPoolManager.h"
#include "wallet/AmountText.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

// The same thing twice flies once; it goes where the last one wanted to.
static void Add(std::vector<RewardAnimationData>& items, const RewardAnimationData& added) {
  const auto same = std::ranges::find(items, added.itemId, &RewardAnimationData::itemId);
  if (same == items.end()) return items.push_back(added);
  same->itemCount += added.itemCount;
  // An entry without a target leaves the earlier one in place.
  if (added.to) same->to = added.to;
}

void RewardAnimationV2::OnOpen(const RewardAnimationQuestion& question) { CoRun(question.rewards); }

// The counters stand over a tall popup's ribbon: it steps back while something flies to them.
Tween RewardAnimationV2::ShadePopup(float alpha) { return FadeTo(shade, alpha, 0.15f); }

// The list is taken by value, because the coroutine goes on after OnOpen has returned.
Routine RewardAnimationV2::CoRun(std::vector<RewardAnimationData> rewards) {
  const bool isOverPopup = SceneUIManager::Instance()->HasPopup();
  shade->alpha = 0;
  if (isOverPopup) ShadePopup(0.7f);
  // With no rewards and no popup this is the only wait, and it keeps Close from running inside
  // OnOpen.
  co_await NextFrame();
  int coins = 0;
  std::vector<RewardAnimationData> items;
  for (const RewardAnimationData& reward : rewards)
    if (reward.itemId == Item::Coins)
      coins += reward.itemCount;
    else
      Add(items, reward);
  if (coins > 0) co_await CoCoins(coins);
  if (!items.empty()) co_await CoItems(std::move(items));
  if (isOverPopup) co_await ShadePopup(0).Ended();
  Close();
}

// ---- what flies ----

static Vec2 Somewhere(float radius) {
  engine::Random& random = World::Current().random;
  const float angle = random.Range(0.0f, 2 * std::numbers::pi_v<float>);
  // The root spreads the points evenly over the disc: for a radius of 90, a quarter of them fall
  // within 45, which is a quarter of the area. Without it they would crowd the middle.
  return Vec2{std::cos(angle), std::sin(angle)} * (radius * std::sqrt(random.Value()));
}

Ref<SceneObject> RewardAnimationV2::Take(const std::string& pool, Vec2 place) {
  const Ref<SceneObject> taken = ObjectPoolManager::Instance()->GetObject(pool, rewardParentTr);
  taken->SetAsLastSibling();
  taken->SetPosition(AtDepth(place, 0));
  flying_.push_back(taken);
  return taken;
}

void RewardAnimationV2::Return(Ref<SceneObject> flying) {
  // Only an object still listed goes back, so a second Return of the same one does nothing.
  if (std::erase(flying_, flying) > 0) ObjectPoolManager::Instance()->ReturnObject(flying);
}

// Whoever presses the back key does not wait for the rest.
void RewardAnimationV2::OnPostExit() {
  // Walks over a copy, because Return erases from flying_.
  for (const Ref<SceneObject>& flying : std::vector(flying_)) {
    // Tweens end first, or they could go on moving an object that the pool has handed out again.
    World::Current().tweens.Kill(flying);
    Return(flying);
  }
}

// ---- coins ----

// The counter in the top menu, if it can be seen.
template <class T>
static Ref<T> FindCounter(TopMenuResourcePanelType type) {
  const Ref<TopMenuBase> menu = SceneUIManager::Instance()->TopMenu();
  const Ref<SceneObject> panel = menu ? menu->GetResourcePanel(type) : Ref<SceneObject>();
  return panel && panel->IsActive() ? panel->Get<T>() : Ref<T>();
}

Routine RewardAnimationV2::CoCoins(int gained) {
  constexpr float riseOfNumber = 0.6f;  // from the first flight on
  const Ref<CoinInfo> counter = FindCounter<CoinInfo>(TopMenuResourcePanelTypeImpl::Coin);
  if (!counter) co_return;
  // If Landed gives 500 and 120 were gained, the counter is set back to 380 and runs up from
  // there. It does not start below 0.
  const int before = std::max(0, CoinInfo::Landed() - gained);
  counter->SetCoinCount(before);

  std::array<Ref<SceneObject>, 6> coins;
  for (Ref<SceneObject>& coin : coins) {
    coin = Take("SpinCoin", Somewhere(90));
    coin->SetScale(0);
    ScaleTo(coin, 1, 0.2f).Eased(Ease::OutBack);
    // Starts with the last coin and is not awaited: its 1.3 seconds fit into the 1.45 that this
    // routine still runs.
    if (&coin == &coins.back()) CoAmount(gained);
    co_await Seconds(0.05f);
    ZDSoundHelper::Play("coin_get");
  }
  // The six starts below take 6 * 0.1 = 0.6 seconds, as long as the count.
  if (counter) counter->CountFrom(before, riseOfNumber);
  for (const Ref<SceneObject>& coin : coins) {
    // If the counter has gone, the coin does not fly and stays in flying_ until OnPostExit.
    if (counter) CoFlyCoin(coin, counter->CoinIcon());
    co_await Seconds(0.1f);
  }
  if (counter) counter->SetChangeItem();
  ZDSoundHelper::Play("coin_appear");
  // The last coin left 0.1 seconds ago and flies for 0.8, so it lands before this wait is over.
  co_await Seconds(0.8f);
}

Routine RewardAnimationV2::CoFlyCoin(Ref<SceneObject> coin, Ref<SceneObject> icon) {
  co_await MoveInWorldTo(coin, icon->WorldPosition(), 0.8f).Eased(Ease::InBack).Ended();
  Return(coin);
  if (icon) GainEffect(icon);
}

Routine RewardAnimationV2::CoAmount(int gained) {
  const Ref<SceneObject> amount = Take("SlideText", {70, -70});
  amount->GetBelow<engine::Text>().front()->SetText("+" + CountText(gained));
  amount->alpha = 0;
  amount->SetScale(0);
  // The rise ends at 0.3 + 1 and the fade at 0.8 + 0.5, both at 1.3 seconds.
  const Sequence rise = Sequence::Begin();
  rise.Insert(0, FadeTo(amount, 1, 0.3f))
      .Insert(0, ScaleTo(amount, 1, 0.3f).Eased(Ease::OutBack))
      .Insert(0.3f, MoveYTo(amount, 30, 1).Eased(Ease::Linear))
      .Insert(0.8f, FadeTo(amount, 0, 0.5f));
  co_await rise.Ended();
  Return(amount);
}

// ---- everything else ----

// Lives and pieces of friends have a place of their own; what has none stays away.
static Ref<SceneObject> TargetOf(const RewardAnimationData& item) {
  const Ref<OutgameMain> shell = OutgameMain::Current();
  if (Item::IsPiece(item.itemId)) return shell ? shell->CollectionBtn() : Ref<SceneObject>();
  if (item.itemId == Item::Lives || item.itemId == Item::UnlimitedLives) {
    const Ref<HeartInfo> lives = FindCounter<HeartInfo>(TopMenuResourcePanelTypeImpl::Heart);
    return lives ? lives->HeartIcon() : Ref<SceneObject>();
  }
  // Pieces and lives have returned above, so a target that came with them is ignored.
  if (item.to) return item.to;
  return shell ? shell->GetIngameRewardItemTarget() : Ref<SceneObject>();
}

Routine RewardAnimationV2::CoItems(std::vector<RewardAnimationData> items) {
  bool anyShown = false;
  for (const RewardAnimationData& item : items) {
    const Ref<SceneObject> target = TargetOf(item);
    if (!target) continue;
    anyShown = true;
    CoFlyItem(item, target);
    co_await Seconds(0.2f);
  }
  // The last item started at least 0.2 seconds ago and flies for 0.7, so it has landed before the
  // screen closes. If nothing flew, there is no wait.
  if (anyShown) co_await Seconds(1.3f);
}

Routine RewardAnimationV2::CoFlyItem(RewardAnimationData item, Ref<SceneObject> target) {
  const Ref<SceneObject> view = Take("RewardAnimationItem", Somewhere(120));
  view->Get<RewardAnimationItemHandler>()->SetItemIcon(item.itemId, item.itemCount);
  view->SetScale(0.1f);
  ZDSoundHelper::Play("collection_appear");
  co_await GainMove(view, target->WorldPosition()).Ended();
  Return(view);
  if (!target) co_return;
  GainEffect(target);
  const auto lives = FindCounter<HeartInfo>(TopMenuResourcePanelTypeImpl::Heart);
  if (lives && lives->HeartIcon() == target) lives->Land();
  ZDSoundHelper::Play("collection_in");
}

Task<> RewardAnimationV2::FlyLife(Vec3 from) {
  const Ref<HeartInfo> counter = FindCounter<HeartInfo>(TopMenuResourcePanelTypeImpl::Heart);
  if (!counter) co_return;
  // Expect comes before the flight and Land after it, so that the counter changes when the heart
  // arrives.
  counter->Expect();
  co_await FlyHeart(from, counter->HeartIcon());
  if (counter) counter->Land();
}

Task<> RewardAnimationV2::FlyHeart(Vec3 from, Ref<SceneObject> to) {
  const Ref<ObjectPoolManager> pools = ObjectPoolManager::Instance();
  const Ref<SceneObject> heart = pools->GetObject("RewardAnimationItem", SceneUIManager::Instance()->FloatingNode());
  heart->Get<RewardAnimationItemHandler>()->SetItemIcon(Item::Lives, 1);
  heart->SetWorldPosition(from);
  heart->SetScale(0.6f);
  ZDSoundHelper::Play("collection_appear");
  co_await GainMove(heart, to->WorldPosition()).Ended();
  pools->ReturnObject(heart);
  if (!to) co_return;
  GainEffect(to);
  ZDSoundHelper::Play("collection_in");
}

Tween RewardAnimationV2::GainMove(Ref<SceneObject> go, Vec3 endPos) {
  World::Current().tweens.Complete(go);
  // The object reaches its goal at 0.2 + 0.4 = 0.6 seconds and goes on shrinking until 0.7. The
  // name ties the sequence to the object, by which it can be completed or killed.
  return Sequence::Begin()
      .Insert(0, ScaleTo(go, 1, 0.1f).Eased(Ease::InOutBack))
      .Insert(0.1f, ScaleTo(go, 1.2f, 0.1f).Eased(Ease::Linear))
      .Insert(0.2f, MoveInWorldTo(go, endPos, 0.4f).Eased(Ease::InQuart))
      .Insert(0.3f, ScaleTo(go, 0.7f, 0.4f).Eased(Ease::InQuad))
      .Named(go);
}

void RewardAnimationV2::GainEffect(Ref<SceneObject> goalArea) {
  const Ref<ObjectPoolManager> pools = ObjectPoolManager::Instance();
  const Ref<SceneObject> effect = pools->GetObject("GainEffect", goalArea);
  effect->SetPosition({});
  pools->ReturnLater(effect, 0.4f);
  // Must come before the scale is read. Coins land 0.1 seconds apart and this effect takes 0.2, so
  // a scale read halfway would be taken for the resting one, and the place would shrink with each
  // hit.
  World::Current().tweens.Complete(goalArea);
  const Vec3 rest = goalArea->Scale();  // on some pages the place has shrunk to nothing
  Sequence::Begin()
      .Append(ScaleTo(goalArea, rest * 0.88f, 0.1f).Eased(Ease::OutQuad))
      .Append(ScaleTo(goalArea, rest, 0.1f).Eased(Ease::InSine))
      .Named(goalArea);
}
