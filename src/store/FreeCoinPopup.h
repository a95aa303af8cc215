#pragma once

#include "gamelog/Offer.h"
#include "store/OfferQuestions.h"
#include "wallet/Goods.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

// Pays for videos, three times a day. Each opens a gift and brings the day's bar one step on.
class FreeCoinPopup : public OfferScreen<FreeCoinQuestion> {
 public:
  void OnBackButton(bool& offPrevUI) override;

  Routine OnClickWatchAD();

 private:
  void OnOpen(const FreeCoinQuestion& question) override;
  void SetBusy(bool isBusy);
  void ShowWatchCount(int watched);
  Tween TurnOver(int watched);

  bool isBusy_ = false;  // from the video's request to the landing of its coins

  Ref<engine::Image> progressBar;
  Ref<engine::Text> watchCount;
  std::vector<Ref<SceneObject>> gifts, opened;  // of each step, one of them is seen
  Ref<SceneObject> watchAdButton, closeButton;
  BOOST_DESCRIBE_CLASS(FreeCoinPopup, (UIBase), (OnClickWatchAD), (),
                       (progressBar, watchCount, gifts, opened, watchAdButton, closeButton))
};

// What a watched video brings: an item of its own for each of the day, and always the same coins.
struct FreeCoinRewardQuestion {
  const char* screen = "FreeCoinRewardGetPopup";
};

class FreeCoinRewardGetPopup : public Screen<FreeCoinRewardQuestion> {
 public:
  void OnBackButton(bool&) override { OnClickClaim(); }
  void OnClickClaim();

 private:
  void OnOpen(const FreeCoinRewardQuestion& question) override;

  Goods goods_;

  Ref<SceneObject> reward2;
  Ref<engine::Image> rewardItemSprite;
  BOOST_DESCRIBE_CLASS(FreeCoinRewardGetPopup, (UIBase), (OnClickClaim), (), (reward2, rewardItemSprite))
};
