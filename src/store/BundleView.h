#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

class StoreRewardIcon;
namespace engine {
class Image;
class Text;
}  // namespace engine

// A bundle at one glance: its picture, all that it holds, and its price on the button.
class BundleView : public Component {
 public:
  void Show(const std::string& shopItemId, const char* pictureName);

 private:
  void Enabled() override { CoWaitForEyes(); }
  Routine CoWaitForEyes();

  Ref<engine::Image> picture;
  Ref<engine::Text> coins, price;
  std::vector<Ref<StoreRewardIcon>> rewards;  // as many as the fullest bundle needs
  BOOST_DESCRIBE_CLASS(BundleView, (), (), (), (picture, coins, price, rewards))
};
