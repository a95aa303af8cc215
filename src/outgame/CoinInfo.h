#pragma once

#include <boost/describe.hpp>

#include "foundation/TSNBehaviour.h"

struct InventoryItem;
namespace engine {
class Text;
}

// The player's coins in the top menu, and the way to more of them. Coins that were gained count once they have flown
// here; those that do not fly follow as soon as nothing else is shown.
class CoinInfo : public TSNBehaviour {
 public:
  // Where coins fly to.
  Ref<SceneObject> CoinIcon() const { return coinIcon; }
  // Another number than the wallet's, while coins fly. It stays until the next change.
  void SetCoinCount(int coin);
  // From that number to the wallet's.
  void CountFrom(int coin, float seconds);
  void SetChangeItem();
  // Coins that the wallet has, but that the player will see fly here later; a negative number once they set off.
  static void Expect(int coins);
  // All others. In a level, where they may be needed, none is left out.
  static int Landed();
  // Screens that sell coins themselves hide the way to the store.
  void EnableButtonPlus(bool isShown);
  // To the store's page, or over another screen to the store's popup.
  void OnClickStore();

  void Enabled() override;
  void Disabled() override { counting_.Kill(); }

 private:
  void CreateImpl() override;
  void OnChangedItem(const InventoryItem& item, int amount);
  Routine CoAwaitCoins();

  Tween counting_;
  Routine awaiting_;
  bool awaitsCoins_ = false;

  Ref<engine::Text> coinCount;
  Ref<SceneObject> coinIcon, plusBtn;
  BOOST_DESCRIBE_CLASS(CoinInfo, (), (OnClickStore), (), (coinCount, coinIcon, plusBtn))
};
