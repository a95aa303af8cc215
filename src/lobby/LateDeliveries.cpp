#include "lobby/LateDeliveries.h"

#include "outgame/CoinInfo.h"
#include "outgame/LobbyEnterFlow.h"
#include "presents/LetterPopup.h"
#include "rewards/LatePrize.h"
#include "rewards/RewardAnimation.h"
#include "store/OfferQuestions.h"
#include "store/purchase/Mercan.h"
#include "ui/screens/Question.h"
#include "wallet/Items.h"

void LateDeliveries::Start() {
  Mercan::OnLateDelivery().Add([](const ShopItem&, const Goods& goods) { Instance().Enqueue({.goods = goods}); });
  OnLatePrize().Add([](const LatePrize& prize) { Instance().Enqueue({prize.from, prize.goods}); });
}

void LateDeliveries::Enqueue(const Delivery& delivery) {
  pending_.push_back(delivery);
  CoinInfo::Expect(CountIn(delivery.goods, Item::Coins));
  OnEnqueued();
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
    const auto [prizeFrom, goods] = pending_.front();
    if (prizeFrom.empty())
      co_await Asked(StoreCompleteQuestion{.output = {.ok = true}});
    else
      co_await Asked(LetterQuestion{.title = prizeFrom, .words = "Your prize is here!", .goods = goods});
    pending_.pop_front();
    CoinInfo::Expect(-CountIn(goods, Item::Coins));
    if (!goods.empty()) co_await Asked(RewardAnimationQuestion{.rewards = FlyingHome(goods)});
  }
}
