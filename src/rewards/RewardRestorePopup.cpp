/*
 * Fills the popup with its texts and a pooled view for each item, and returns the views after it
 * closes.
 */
#include "rewards/RewardRestorePopup.h"

#include "engine/draw/Text.h"
#include "rewards/RewardItemHandler.h"
#include "utilities/ObjectPoolManager.h"

void RewardRestorePopup::OnOpen(const RewardRestoreQuestion& question) {
  // Fields beyond the given texts keep what they had; at() throws if there are more texts than
  // fields.
  for (std::size_t i = 0; i < question.texts.size(); ++i) texts.at(i)->SetText(question.texts[i]);
  for (const ExchangeReward::Reward::Item& item : question.reward.items) {
    const auto view = ObjectPoolManager::Instance()->GetObject<RewardItemHandler>("RewardItem", rewardIconContainer);
    rewards_.push_back(&view->Object());
    view->SetItemIcon(item.itemId, item.count);
  }
}

void RewardRestorePopup::OnPostExit() {
  // Empties the list as it reads it, so no view is returned twice.
  for (const Ref<SceneObject>& view : std::exchange(rewards_, {})) ObjectPoolManager::Instance()->ReturnObject(view);
}
