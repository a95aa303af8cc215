/*
 * Shows how many pieces of a friend are found and what it will bring. While the guide runs,
 * opening also starts its last two bubbles. Their end pays the gift for old friends and finishes
 * the guide; if anything was paid, a gift popup is asked, and the animation that fills the bar
 * follows it.
 */
#include "album/screens/CollectionPiecePopup.h"

#include "album/CollectionManager.h"
#include "album/screens/CollectionTutorial.h"
#include "album/screens/FriendPresents.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "foundation/ZDSoundHelper.h"
#include "presents/Present.h"
#include "wallet/ItemSpriteName.h"

void CollectionPiecePopup::OnOpen(const FriendPiecesQuestion& question) {
  place_ = question.place;
  const Collection& collection = CollectionManager::Instance().At(place_);
  collectionName->SetText(collection.name);
  pieceIcon->SetSprite(ItemSpriteName::GetItemName(collection.PieceId()));
  presents->Show(collection.key);
  oldUserReward->SetActive(false);
  ShowProgress();
  if (CollectionTutorial::Instance().IsRunning) GoOnWithGuide();
}

void CollectionPiecePopup::ShowProgress() {
  const Collection& collection = CollectionManager::Instance().At(place_);
  progressText->SetText(collection.Progress());
  progressBar->amount = collection.Share();
}

// ---- the end of the guide ----

void CollectionPiecePopup::GoOnWithGuide() {
  // The popup may be gone when the last bubble ends, so the handle is tested before use.
  CollectionTutorial::ShowPiecePopupTutorial({&pieceIcon->Object(), progressArea}, [self = Ref(this)] {
    if (self) self->EndGuide();
  });
}

// Whoever was far on before there was an album finds the first friend complete.
void CollectionPiecePopup::EndGuide() {
  // The bar is not redrawn after this payment: it keeps the old count until the flying pieces
  // reach it.
  const bool isOldFriend = !Pay(Present::ForOldFriends()).empty();
  CollectionTutorial::Instance().Finish();
  // The guide is finished before this return, so it ends for players without a gift too.
  if (!isOldFriend) return;
  struct GiftQuestion {
    const char* screen = "CollectionTutorialRewardPopup";
  };
  Ask(GiftQuestion{}, Ref(this), &CollectionPiecePopup::CoOldUserReward);
}

// The pieces appear, fall into the bar and fill it.
Routine CollectionPiecePopup::CoOldUserReward() {
  oldUserReward->SetActive(true);
  // From here 0.2 s of growing, 0.2 s of rest, 0.6 s of flight and 0.3 s of shrinking make 1.3 s
  // before the bar is redrawn.
  oldUserReward->SetScale(0);
  co_await ScaleTo(oldUserReward, 1, 0.2f).Eased(Ease::InOutBack).Ended();
  co_await Seconds(0.2f);
  co_await MoveInWorldTo(oldUserReward, progressArea->WorldPosition(), 0.6f).Eased(Ease::InQuart).Ended();
  co_await ScaleTo(oldUserReward, 0.3f, 0.3f).Eased(Ease::InQuad).Ended();
  oldUserReward->SetActive(false);
  ZDSoundHelper::Play("collection_in");
  ShowProgress();
  co_await ScaleTo(progressArea, 0.93f, 0.1f).Ended();
  // Nothing follows this step, so it is not waited for.
  ScaleTo(progressArea, 1, 0.1f).Eased(Ease::InSine);
}
