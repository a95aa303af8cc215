/*
 * Celebrates a complete friend on opening: gains its reward, shows its name and animation and logs
 * the event.
 */
#include "album/screens/CollectionRewardPopup.h"

#include "album/CollectionManager.h"
#include "album/screens/CollectionAnimationHandler.h"
#include "analytics/AnalyticsHelper.h"
#include "engine/draw/Text.h"
#include "player/PathProgress.h"

void CollectionRewardPopup::OnOpen(const FriendJoinsQuestion& question) {
  CollectionManager& album = CollectionManager::Instance();
  // This happens as the popup opens, so it does not hang on a button.
  album.GainCollectionReward(question.place);
  const Collection& collection = album.At(question.place);
  collectionName->SetText(collection.name);
  character->Show(collection.key);
  AnalyticsHelper::LogEvent("collection_complete", collection.name, PathProgress::LastLevel());
}
