/*
 * Fills a friend's card from its collection: the state picks the background, the icons and the
 * badge.
 */
#include "album/screens/CollectionItemHandler.h"

#include "album/CollectionManager.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"

void CollectionItemHandler::SetCollectionInfo(const Collection& collection) {
  const bool isOpened = collection.isOpened, isComplete = collection.IsComplete();
  characterBG->SetSprite(!isOpened    ? "bg_friends_locked"
                         : isComplete ? "bg_friends_collected"
                                      : "bg_friends_collecting");
  character->SetActive(isOpened);
  lockedIcon->SetActive(!isOpened);
  progressArea->SetActive(collection.IsObtainable());
  // At most one badge shows: the first until the friend is celebrated, the second from then until
  // its presents are taken.
  newBadge->SetActive(isComplete && !collection.isCollectionRewarded);
  badge->SetActive(isComplete && collection.isCollectionRewarded && !collection.isItemRewarded);
  pieceCount->SetText(collection.Progress());
  progressBar->amount = collection.Share();
}
