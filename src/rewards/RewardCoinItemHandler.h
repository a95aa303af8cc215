#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

// A coin with a word such as "+5" that shows for a moment what was gained.
class RewardCoinItemHandler : public Component {
 public:
  void FadeIn();
  void FadeOut();

 private:
  Ref<engine::Image> coinIcon;
  Ref<engine::Text> plusText;
  BOOST_DESCRIBE_CLASS(RewardCoinItemHandler, (), (), (), (coinIcon, plusText))
};
