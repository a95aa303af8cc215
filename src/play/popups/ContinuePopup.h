#pragma once

#include "play/popups/LevelViews.h"
#include "play/popups/LoseList.h"
#include "ui/screens/Question.h"

// How the player goes on with a lost level.
enum class ContinueType : int { Coin, Video, Cancel, Free };
template <>
struct engine::FailureOf<ContinueType> {
  static ContinueType Value() { return ContinueType::Cancel; }
};

struct ContinueQuestion {
  using Answer = ContinueType;
  const char* screen = "ContinuePopupV2";
  int retryCount = 0;                           // continues taken in this attempt
  std::vector<Ref<PuzzleMission>> missions;     // the level's own views, which know what is left
  bool isFreeContinueOrRewardContinue = false;  // one of those cost nothing
};

// Offers more moves when they have run out: the first time for nothing, then for coins, each time in an attempt for
// more and with more gifts. Whoever declines sees first what would be lost.
class ContinuePopup : public Screen<ContinueQuestion> {
 public:
  // What the next continue costs.
  static int PriceOf(int retryCount, bool isFreeContinueOrRewardContinue);

  void OnBackButton(bool&) override {}

  void OnClickOK();
  void OnClickNo();

 private:
  void OnOpen(const ContinueQuestion& attempt) override;
  void ShowReward(int paidContinues);
  Routine CoAnimationCharacterUI();
  Routine CoMissionAnimation();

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
