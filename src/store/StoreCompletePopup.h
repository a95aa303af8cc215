#pragma once

#include "store/OfferQuestions.h"
#include "ui/screens/Question.h"

class StoreRewardIcon;
namespace engine {
class Image;
class Text;
}  // namespace engine

// Says how a purchase ended, and what the player has got by it. It grants nothing.
class StoreCompletePopup : public Screen<StoreCompleteQuestion> {
 private:
  void OnOpen(const StoreCompleteQuestion& question) override;
  void ShowGoods(const Goods& bought);

  Ref<engine::Image> picture;
  Ref<engine::Text> title, description, coinCount;
  Ref<SceneObject> goods, coins;
  std::vector<Ref<StoreRewardIcon>> rewards;
  BOOST_DESCRIBE_CLASS(StoreCompletePopup, (UIBase), (), (),
                       (picture, title, description, coinCount, goods, coins, rewards))
};
