#include "lobby/LateDeliveries.h"

#include "outgame/CoinInfo.h"
#include "outgame/LobbyEnterFlow.h"
#include "store/OfferQuestions.h"
#include "store/purchase/Mercan.h"
#include "ui/screens/Question.h"
#include "wallet/Items.h"

static int CoinsIn(const std::vector<RewardAnimationData>& rewards) {
  int coins = 0;
  for (const RewardAnimationData& reward : rewards)
    if (reward.itemId == Item::Coins) coins += reward.itemCount;
  return coins;
}

void LateDeliveries::Start() {
  Mercan::OnLateDelivery().Add([](const ShopItem&, const Goods& goods) {
    Instance().pending_.push_back(FlyingHome(goods));
    CoinInfo::Expect(CoinsIn(Instance().pending_.back()));
    Instance().OnEnqueued();
  });
}

Task<> LateDeliveries::ShowAll() {
  if (std::exchange(isShowing_, true)) co_return;
  co_await ShowPending();
  isShowing_ = false;
}

// While another purchase shows its result, this one waits for the next time.
Task<> LateDeliveries::ShowPending() {
  for (;;) {
    co_await UntilLobbyIsFree();
    if (!HasPending()) co_return;
    co_await Asked(StoreCompleteQuestion{.output = {.ok = true}});
    const std::vector<RewardAnimationData> rewards = std::move(pending_.front());
    pending_.pop_front();
    CoinInfo::Expect(-CoinsIn(rewards));
    if (!rewards.empty()) co_await Asked(RewardAnimationQuestion{.rewards = rewards});
  }
}
