#pragma once

#include <boost/describe.hpp>

#include "foundation/TSNBehaviour.h"

struct InventoryItem;
namespace engine {
class Text;
}

// The player's lives in the top menu: how many there are, and when the next one comes. A new one makes the heart beat.
class HeartInfo : public TSNBehaviour {
 public:
  // Where lives fly to.
  Ref<SceneObject> HeartIcon() const { return heartIcon; }
  // What the player has just got is still on its way here: the counter waits for it.
  void Expect() { isAwaiting_ = true; }
  // Something has flown here. Unlimited lives count from then on.
  void Land();
  // Screens that sell lives themselves hide the way to the store.
  void EnableButton(bool isEnable);
  void OnClickHeartPlus();

  void Enabled() override;
  void Disabled() override;

 private:
  Routine CoHeartSystem();
  void SetChangeItem();
  void OnChangedItem(const InventoryItem& item, int amount);
  void OnHeartCharged(int count);

  Routine refresh_;
  bool isStoreOffered_ = true, isAwaiting_ = false;

  Ref<SceneObject> heartIcon, infinityHeart;
  Ref<engine::Text> heartCount, heartTime;
  Ref<SceneObject> heartStoreBtn;
  BOOST_DESCRIBE_CLASS(HeartInfo, (), (OnClickHeartPlus), (),
                       (heartIcon, infinityHeart, heartCount, heartTime, heartStoreBtn))
};
