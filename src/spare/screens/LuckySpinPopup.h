#pragma once

#include "spare/screens/LuckySpin.h"
#include "spare/screens/LuckySpinQuestions.h"
#include "ui/screens/Question.h"

class RewardItemHandler;
namespace engine {
class Animator;
class Image;
class Text;
}  // namespace engine

// A wheel of prizes. What it will give is the player's as it starts to turn.
class LuckySpinPopup : public Screen<LuckySpinQuestion> {
 public:
  void OnClickSpin();
  Routine OnClickVideoAds();
  void OnClickClaim();
  void OnBackButton(bool& offPrevUI) override;
  void OnPreExit() override;

 private:
  void OnOpen(const LuckySpinQuestion& question) override;
  void Dress(bool isFree);
  void LayOutFields();
  void Spin(LuckySpin::Cost cost);
  Routine CoSpin(std::size_t field);
  void TurnWheel(float angle);
  void ShowPrize();
  void Log(bool isSpin, const std::string& field) const;

  bool isFree_ = false;
  std::string eventName_;  // of the kind of turn
  std::span<const LuckySpin::Field> fields_;
  Goods prize_;
  float angle_ = 0;  // of the wheel

  // Parts of the template.
  Ref<engine::Image> background, shine, wheel, frame, pointer;
  std::vector<Ref<SceneObject>> items;  // on the wheel
  Ref<engine::Text> spinTitle, description, spinPrice;
  Ref<engine::Animator> lumi;
  Ref<SceneObject> closeBtn, spinBtn, videoBtn, coin, rewardRoot, clearPaper;
  std::vector<Ref<RewardItemHandler>> rewards;
  BOOST_DESCRIBE_CLASS(LuckySpinPopup, (UIBase), (OnClickSpin, OnClickVideoAds, OnClickClaim), (),
                       (background, shine, wheel, frame, pointer, items, spinTitle, description, spinPrice, lumi,
                        closeBtn, spinBtn, videoBtn, coin, rewardRoot, clearPaper, rewards))
};
