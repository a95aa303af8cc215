#include "lobby/LateDeliveries.h"

#include "account/VantorHelper.h"
#include "outgame/CoinInfo.h"
#include "outgame/LobbyEnterFlow.h"
#include "outgame/OutgameMain.h"
#include "outgame/StoreQuestions.h"
#include "presents/LetterPopup.h"
#include "rewards/LatePrize.h"
#include "rewards/RewardAnimation.h"
#include "store/OfferQuestions.h"
#include "store/purchase/Mercan.h"
#include "ui/covers/LoadingIndicator.h"
#include "ui/screens/Question.h"
#include "ui/screens/SceneUIManager.h"
#include "wallet/Items.h"

// Who has the store open looks at his coins: he need not go home to see more of them.
static bool IsStoreInView() {
  if (!SceneUIManager::HasInstance()) return false;
  const std::vector<std::string> screens = SceneUIManager::Instance()->GetAllLoadedUIKeys();
  if (!screens.empty() && screens.back() == StoreQuestion().screen) return LoadingIndicator::ShowCount() < 1;
  const Ref<OutgameMain> shell = OutgameMain::Current();
  return shell && shell->ActivatePageIndex() == static_cast<int>(OutgamePageType::Store) && IsLobbyFree();
}

void LateDeliveries::Start() {
  Mercan::OnLateDelivery().Add([](const ShopItem&, const Goods& goods) { Instance().Enqueue({.goods = goods}); });
  OnLatePrize().Add([](const LatePrize& prize) { Instance().Enqueue({prize.from, prize.goods}); });
  VantorHelper::OnAccountChanged().Add([] { Instance().Forget(); });
  // Something may have lain above the store when they came.
  SceneUIManager::OnUITransactionEvent().Add([](UITransaction transaction, const std::string&, const Ref<UIBase>&) {
    if (transaction == UITransaction::ExitFinished) Instance().ShowInStore();
  });
}

void LateDeliveries::Enqueue(const Delivery& delivery) {
  pending_.push_back(delivery);
  CoinInfo::Expect(CountIn(delivery.goods, Item::Coins));
  OnEnqueued();
  ShowInStore();
}

void LateDeliveries::ShowInStore() {
  if (HasPending() && IsStoreInView()) ShowAll().Forget();
}

// They lie in the wallet of the player who has gone.
void LateDeliveries::Forget() {
  for (const Delivery& delivery : std::exchange(pending_, {})) CoinInfo::Expect(-CountIn(delivery.goods, Item::Coins));
}

Task<> LateDeliveries::ShowAll() {
  if (std::exchange(isShowing_, true)) co_return;
  co_await ShowPending();
  isShowing_ = false;
}

// While another purchase shows its result, this one waits for the next time.
Task<> LateDeliveries::ShowPending() {
  while (HasPending()) {
    if (!IsStoreInView()) co_await UntilLobbyIsFree();
    if (!HasPending()) co_return;
    const auto [prizeFrom, goods] = pending_.front();
    pending_.pop_front();
    if (prizeFrom.empty())
      co_await Asked(StoreCompleteQuestion{.output = {.ok = true}});
    else
      co_await Asked(LetterQuestion{.title = prizeFrom, .words = "Your prize is here!", .goods = goods});
    CoinInfo::Expect(-CountIn(goods, Item::Coins));
    if (!goods.empty()) co_await Asked(RewardAnimationQuestion{.rewards = FlyingHome(goods)});
  }
}
