#pragma once

#include "play/GoalViews.h"
#include "play/LoseList.h"
#include "ui/screens/UIBase.h"

// How the player goes on with a lost level.
enum class ContinueType : int { Coin, Video, Cancel, Free };

// Offers more moves when they have run out: the first time for nothing, then for coins, each time in an attempt for
// more and with more gifts. Whoever declines sees first what would be lost. Closes with a ContinueType.
class ContinuePopup : public UIBase {
 public:
  struct Parameter {
    int retryCount = 0;                           // continues taken in this attempt
    std::vector<Ref<PuzzleMission>> missions;     // the level's own views, which know what is left
    bool isFreeContinueOrRewardContinue = false;  // one of those cost nothing
  };

  // What the next continue costs.
  static int PriceOf(int retryCount, bool isFreeContinueOrRewardContinue);

  void OnPreEnter(const UIParameter& parameter) override;
  void OnPreExit() override;
  void OnBackButton(bool&) override {}

  void OnClickOK();
  void OnClickNo();

 private:
  void ShowReward(int paidContinues);
  Routine CoAnimationCharacterUI();
  Routine CoMissionAnimation();
  void Close(ContinueType choice);

  int price_ = 0;
  bool isValidFree_ = false;

  std::vector<Ref<PuzzleMission>> missions;
  Ref<engine::Text> price;
  Ref<SceneObject> coin;
  Ref<engine::Image> bg, titleBG;
  Ref<SceneObject> character, bgIn, missionArea, alertArea, continueReward;
  std::vector<Ref<SceneObject>> continueRewardList;  // one for each kind of gift
  std::vector<Ref<engine::Text>> rewardCounts;
  Ref<LoseList> loseIcons;

  BOOST_DESCRIBE_CLASS(ContinuePopup, (UIBase), (OnClickOK, OnClickNo), (),
                       (missions, price, coin, bg, titleBG, character, bgIn, missionArea, alertArea, continueReward,
                        continueRewardList, rewardCounts, loseIcons))
};
