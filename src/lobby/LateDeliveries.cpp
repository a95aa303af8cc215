#include "lobby/LateDeliveries.h"

#include "store/OfferQuestions.h"
#include "store/purchase/Mercan.h"
#include "ui/screens/Question.h"

void LateDeliveries::Start() {
  Mercan::OnLateDelivery().Add([](const ShopItem&, const Goods& goods) {
    std::vector<RewardAnimationData> rewards;
    for (const auto& [id, count] : goods) rewards.push_back({.itemId = id, .itemCount = count});
    Instance().pending_.push_back(std::move(rewards));
    Instance().OnEnqueued();
  });
}

Task<> LateDeliveries::ShowAll() {
  if (std::exchange(isShowing_, true)) co_return;
  while (HasPending()) {
    const std::vector<RewardAnimationData> rewards = std::move(pending_.front());
    pending_.pop_front();
    co_await Asked(StoreCompleteQuestion{.output = {.ok = true}});
    if (!rewards.empty()) co_await Asked(RewardAnimationQuestion{.rewards = rewards});
  }
  isShowing_ = false;
}
