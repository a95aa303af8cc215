/*
 * Shows the item rewards of one collection, found by its key, in a row.
 */
#include "rewards/screens/FriendPresents.h"

#include "rewards/CollectionManager.h"
#include "rewards/RewardItemHandler.h"

void FriendPresents::Show(int collectionKey) {
  RewardItemHandler::ShowRow(rewardItems, CollectionManager::GetItemRewardList(collectionKey));
}
