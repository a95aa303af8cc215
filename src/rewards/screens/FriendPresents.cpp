#include "rewards/screens/FriendPresents.h"

#include "rewards/CollectionManager.h"
#include "rewards/RewardItemHandler.h"

void FriendPresents::Show(int collectionKey) {
  const Goods presents = CollectionManager::GetItemRewardList(collectionKey);
  for (std::size_t i = 0; i < rewardItems.size(); ++i) {
    rewardItems[i]->Object().SetActive(i < presents.size());
    if (i < presents.size()) rewardItems[i]->SetItemIcon(presents[i].first, presents[i].second);
  }
}
