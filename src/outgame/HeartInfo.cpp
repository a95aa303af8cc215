/*
 * Keeps the counter of lives in step with HeartSystem. A loop begun when the object is enabled
 * redraws it once a second, and a change of lives in the wallet restarts the loop. While
 * isAwaiting_ is set, the figures stay as they were.
 */
#include "outgame/HeartInfo.h"

#include "engine/draw/Text.h"
#include "lives/HeartSystem.h"
#include "outgame/StoreQuestions.h"
#include "rewards/RewardAnimation.h"
#include "ui/screens/Question.h"
#include "ui/screens/SceneUIManager.h"
#include "ui/widgets/MessageSystem.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

void HeartInfo::Enabled() {
  Wallet::itemChangedCallback().Add(Ref(this), &HeartInfo::OnChangedItem);
  HeartSystem::heartChargedCallback().Add(Ref(this), &HeartInfo::OnHeartCharged);
  refresh_ = CoHeartSystem();
}

void HeartInfo::Disabled() {
  Wallet::itemChangedCallback().Remove(Ref(this), &HeartInfo::OnChangedItem);
  HeartSystem::heartChargedCallback().Remove(Ref(this), &HeartInfo::OnHeartCharged);
}

Routine HeartInfo::CoHeartSystem() {
  if (isAwaiting_) co_await Seconds(0.5f);  // the screen from which they fly may only just open
  // The pause stands in the loop's step, so the first round draws without it.
  for (;; co_await Seconds(1)) {
    // What never flies is shown once all popups have closed.
    isAwaiting_ = isAwaiting_ && SceneUIManager::Instance()->CurrentUICount() > 1;
    SetChangeItem();
  }
}

void HeartInfo::Land() {
  isAwaiting_ = false;
  SetChangeItem();
}

void HeartInfo::SetChangeItem() {
  const bool isInfinite = HeartSystem::IsInfinite();
  // The plus is set before the early return, so it follows the real state even while the figures
  // wait.
  heartStoreBtn->Find("Plus")->SetActive(isStoreOffered_ && !HeartSystem::IsMax() && !isInfinite);
  if (isAwaiting_) return;
  infinityHeart->SetActive(isInfinite);
  heartCount->Object().SetActive(!isInfinite);
  heartCount->SetText(HeartSystem::GetHeartCount());
  heartTime->SetText(HeartSystem::GetHeartTime());
}

void HeartInfo::EnableButton(bool isEnable) {
  isStoreOffered_ = isEnable;
  SetChangeItem();
}

// At once, and the next time in a second. Unlimited lives have still to fly here.
void HeartInfo::OnChangedItem(const InventoryItem& item, int) {
  if (item.id != Item::Lives && item.id != Item::UnlimitedLives) return;
  // Added with or, so that a change of ordinary lives does not end a wait that has already begun.
  isAwaiting_ |= item.id == Item::UnlimitedLives;
  refresh_.Stop();
  refresh_ = CoHeartSystem();
}

void HeartInfo::OnHeartCharged(int) {
  // A beat still running is brought to its end first, so that two never work on the scale at once.
  World::Current().tweens.Complete(heartIcon);
  PunchScale(heartIcon, {0.25f, 0.25f, 0}, 0.7f, 4);
}

void HeartInfo::OnClickHeartPlus() {
  if (HeartSystem::IsMax() || HeartSystem::IsInfinite()) {
    PunchScale(heartIcon, {0.25f, 0.25f, 0}, 0.7f, 4);
    return MessageSystem::Instance()->ShowMessage(Message::LivesAreFull);
  }
  if (!isStoreOffered_) return;
  Ask(HeartStoreQuestion{}, [](int count) {
    // An answer below one opens no reward animation.
    if (count >= 1) Ask(RewardAnimationQuestion{.rewards = {{.itemId = Item::Lives, .itemCount = count}}});
  });
}
