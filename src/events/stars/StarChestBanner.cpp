/*
 * Draws the star chest's sign in the lobby and runs what follows a press. While landed_ holds a
 * number, Look draws that instead of the wallet's stars, so the count can rise as stars arrive;
 * ShowAll drops it and returns to the wallet. CoOpen goes from the chest through the rewards to a
 * question about the game.
 */
#include "events/stars/StarChestBanner.h"

#include "events/stars/StarChest.h"
#include "foundation/ZDSoundHelper.h"
#include "player/PathProgress.h"
#include "player/Root.h"
#include "presents/ChestQuestions.h"
#include "presents/Present.h"
#include "rating/RateQuestions.h"
#include "ui/screens/Question.h"
#include "ui/screens/SceneUIManager.h"
#include "utilities/ObjectPoolManager.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

void StarChestBanner::OnLobbyEnter() {
  Wallet::itemChangedCallback().Add(Ref(this), &StarChestBanner::OnWalletItemChanged);
  EventSign::OnLobbyEnter();
}

void StarChestBanner::OnLobbyExit() {
  // Must match the Add in OnLobbyEnter, or the callback would outlast the lobby.
  Wallet::itemChangedCallback().Remove(Ref(this), &StarChestBanner::OnWalletItemChanged);
  landed_.reset();
  EventSign::OnLobbyExit();
}

void StarChestBanner::OnWalletItemChanged(const InventoryItem& item, int) {
  if (item.id == Item::Stars) ShowAll();
}

LiveEvent::Sign StarChestBanner::Look() const {
  return StarChest::SignWith(landed_.value_or(Wallet::GetItemCount(Item::Stars)));
}

void StarChestBanner::ShowAll() {
  landed_.reset();
  Draw();
}

void StarChestBanner::ManualStarCountUpdate(int count) {
  // Read before landed_ changes, so the sound comes only with the star that fills the chest.
  const bool wasFull = HasPresent();
  landed_ = count;
  Draw();
  if (!wasFull && HasPresent()) ZDSoundHelper::Play("crown_appear");
}

Routine StarChestBanner::CoShowArriveEffect(int updateStarCount) {
  ManualStarCountUpdate(updateStarCount);
  ZDSoundHelper::Play("starchest_in");
  const Ref<SceneObject> self = &Object();
  self->SetScale(1);
  ScaleTo(self, 0.9f, 0.1f).Eased(Ease::Linear);
  co_await Seconds(0.1f);
  const Ref<ObjectPoolManager> pools = ObjectPoolManager::Instance();
  pools->ReturnLater(pools->GetObject("StarArrive", self), 0.8f);
  ScaleTo(self, 1, 0.25f).Eased(Ease::OutBack, {4});
  // Ends after 0.2 seconds in all, while the banner is still growing back.
  co_await Seconds(0.1f);
}

// ---- a press ----

// Once in a player's life, after a chest.
static Routine CoAskWhetherItIsFun(Ref<StarChestBanner> banner) {
  constexpr int experienced = 19;  // levels won
  Data::Tutorial& tutorial = Root::Data().tutorialdata;
  if (PathProgress::LastLevel() < experienced || tutorial.record().isReviewed) co_return;
  if (!SceneUIManager::Instance()->HasScreen(HavingFunQuestion{}.screen)) co_return;
  // Set before the answer, so that a player who never replies is not asked again. A missing screen
  // returns earlier and leaves the chance open.
  tutorial.Change()->isReviewed = true;
  const RateType answer = co_await Asked(HavingFunQuestion{});
  if (answer == RateType::LOVE) Ask(RateQuestion{});
  if (answer == RateType::NOTREALLY) Ask(FeedbackQuestion{});
}

Routine StarChestBanner::CoOpen() {
  if (!Present::IsStarChestFull()) {
    Ask(ChestNoticeQuestion{});
    co_return;
  }
  const std::vector<RewardAnimationData> rewards = co_await Asked(ChestOpenQuestion{});
  ShowAll();
  if (!rewards.empty()) co_await Asked(RewardAnimationQuestion{.rewards = rewards});
  CoAskWhetherItIsFun(this);
}
