/*
 * Shows a coin count that may lag behind the wallet, leaving out coins announced through Expect. A
 * loss counts down at once, while a gain waits in CoAwaitCoins until no other screen is open.
 * SetCoinCount ends both the counting and the waiting, so the latest number wins.
 */
#include "outgame/CoinInfo.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Text.h"
#include "outgame/OutgameMain.h"
#include "outgame/StoreQuestions.h"
#include "ui/screens/SceneUIManager.h"
#include "wallet/AmountText.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

void CoinInfo::CreateImpl() { Wallet::itemChangedCallback().Add(Ref(this), &CoinInfo::OnChangedItem); }

// A gain not yet shown when the object was disabled is waited for again.
void CoinInfo::Enabled() { awaitsCoins_ ? void(awaiting_ = CoAwaitCoins()) : SetChangeItem(); }

void CoinInfo::OnChangedItem(const InventoryItem& item, int amount) {
  if (item.id != Item::Coins) return;
  // `amount` is negative for a loss: with 70 left after spending 30, it counts from 100 to 70.
  if (amount <= 0) return CountFrom(Landed() - amount, 0.3f);
  awaitsCoins_ = true;
  awaiting_.Stop();
  awaiting_ = CoAwaitCoins();
}

Routine CoinInfo::CoAwaitCoins() {
  do co_await Seconds(0.5f);
  while (SceneUIManager::Instance()->CurrentUICount() > 1);
  SetChangeItem();
}

static int& Expected() {
  struct Coins {
    int count = 0;
  };
  return World::Current().Own<Coins>().count;
}
void CoinInfo::Expect(int coins) { Expected() += coins; }
int CoinInfo::Landed() {
  const bool isInLevel = SceneUIManager::HasInstance() && SceneUIManager::Instance()->CurrentSceneName() == "IngameV2";
  // With 120 in the wallet and 50 expected, 70 are shown; in a level, 120.
  return std::max(0, Wallet::GetItemCount(Item::Coins) - (isInLevel ? 0 : Expected()));
}

void CoinInfo::SetChangeItem() { SetCoinCount(Landed()); }

void CoinInfo::SetCoinCount(int coin) {
  counting_.Kill();
  awaitsCoins_ = false;
  awaiting_.Stop();
  coinCount->SetText(CountText(coin));
}

void CoinInfo::CountFrom(int coin, float seconds) {
  const int all = Landed();
  const auto show = [this](float now) { coinCount->SetText(CountText(static_cast<int>(std::lround(now)))); };
  // Must precede the new tween, because it kills whatever `counting_` holds.
  SetCoinCount(coin);
  counting_ =
      engine::CountTo(Ref(this), static_cast<float>(coin), static_cast<float>(all), seconds, show).Eased(Ease::Linear);
}

void CoinInfo::EnableButtonPlus(bool isShown) { plusBtn->SetActive(isShown); }

void CoinInfo::OnClickStore() {
  const Ref<OutgameMain> shell = OutgameMain::Current();
  if (shell && SceneUIManager::Instance()->CurrentUICount() <= 1)
    shell->GoTo(OutgamePageType::Store, true);
  else
    Ask(StoreQuestion{});
}
