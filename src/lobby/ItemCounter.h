#pragma once

#include <boost/describe.hpp>
#include <string>

#include "foundation/Host.h"

namespace engine {
class Text;
}
struct InventoryItem;

// Shows how many the player has of something, and keeps the number right.
class ItemCounter : public Component {
 public:
  void Enabled() override;
  void Disabled() override;

 private:
  void OnChangedItem(const InventoryItem& changed, int amount);
  void Show();

  std::string item;  // in the wallet
  Ref<engine::Text> count;
  BOOST_DESCRIBE_CLASS(ItemCounter, (), (), (), (item, count))
};
