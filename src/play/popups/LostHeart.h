#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

namespace engine {
class Text;
}
struct InventoryItem;

// How many lives a lost level has left: the heart cracks, and the number falls by one, if it has cost any. Lives that
// come back or are bought meanwhile count at once.
class LostHeart : public Component {
 public:
  void Created() override;
  void Show(bool isOneLost);  // as they were before
  void Crack();               // once the player sees it

 private:
  void OnChangedItem(const InventoryItem& item, int delta);
  void ShowLeft();
  void ShowWhole();

  Ref<engine::Text> count;
  BOOST_DESCRIBE_CLASS(LostHeart, (), (), (), (count, ShowLeft, ShowWhole))
};
