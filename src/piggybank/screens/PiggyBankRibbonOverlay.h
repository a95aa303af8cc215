#pragma once

#include "session/LeagueLayout.h"
#include "ui/screens/Question.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

// What the won level has brought to the piggy bank, which has it already.
struct PiggyBankRibbonQuestion {
  const char* screen = InLeague("PiggyBankRibbonChampsOverlay", "PiggyBankRibbonOverlay");
  int stars = 0, coins = 0;
};

// The new stars turn into coins and drop into the piggy bank. A tap skips the rest.
class PiggyBankRibbonOverlay : public Screen<PiggyBankRibbonQuestion> {
 public:
  void OnPreExit() override { StopRoutines(); }
  void OnBackButton(bool&) override { OnClickSkip(); }

  void OnClickSkip();

 private:
  void OnOpen(const PiggyBankRibbonQuestion& question) override;
  Routine CoStartRibbonOverlay();
  Routine CoHideOverlay();

  bool isSkippable_ = false;

  Ref<SceneObject> mainContainer, rewardStarArea, rewardCoinArea, piggyRewardCoinArea, tapToSkip;
  Ref<engine::Text> piggyRewardStarText, rewardCoinText, piggyRewardCoinText;
  Ref<engine::Image> piggyIcon, share, buyable;
  BOOST_DESCRIBE_CLASS(PiggyBankRibbonOverlay, (UIBase), (OnClickSkip), (),
                       (mainContainer, rewardStarArea, rewardCoinArea, piggyRewardCoinArea, tapToSkip,
                        piggyRewardStarText, rewardCoinText, piggyRewardCoinText, piggyIcon, share, buyable))
};
