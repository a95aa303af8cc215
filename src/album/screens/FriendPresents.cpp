/*
 * Fills the row of present items with what the friend of a key brings.
 */
#include "album/screens/FriendPresents.h"

#include "album/CollectionManager.h"
#include "rewards/RewardItemHandler.h"

void FriendPresents::Show(int collectionKey) {
  RewardItemHandler::ShowRow(rewardItems, CollectionManager::GetItemRewardList(collectionKey));
}
