#pragma once

#include "gamelog/Offer.h"
#include "play/popups/LevelViews.h"
#include "play/popups/LoseList.h"
#include "puzzle/level/LevelGoals.h"
#include "session/LeagueLayout.h"

// How the player goes on with a lost level.
enum class ContinueType : int { Coin, Video, Cancel, Free };
template <>
struct engine::FailureOf<ContinueType> {
  static ContinueType Value() { return ContinueType::Cancel; }
};

struct ContinueQuestion {
  using Answer = ContinueType;
  const char* screen = InLeague("ContinueChampsPopupV2", "ContinuePopupV2");
  int retryCount = 0;                           // continues taken in this attempt
  LevelGoals goals;                             // what is left
  bool isFreeContinueOrRewardContinue = false;  // one of those cost nothing
  AtStake atStake;
};

// Offers more moves when they have run out: the first time for nothing, then for coins, each time in an attempt for
// more and with more gifts. Whoever rarely pays may watch a video instead, for fewer moves. Whoever declines sees first
// what would be lost.
class ContinuePopup : public OfferScreen<ContinueQuestion> {
 public:
  // What the next continue costs.
  static int PriceOf(int retryCount, bool isFreeContinueOrRewardContinue);

  void OnBackButton(bool&) override {}
  void StartExitAnimation(std::function<void()> endCallback) override;

  Routine OnClickOK();
  Routine OnClickVideoAds();
  Routine OnClickNo();

 private:
  void OnOpen(const ContinueQuestion& attempt) override;
  bool MayWatchVideo() const;
  void ShowReward(int paidContinues);
  void SendContinueCoinLog(const char* rewardType) const;
  Routine CoFindCoins();
  Task<bool> MakeLastOffer();
  Routine CoAnimationCharacterUI();
  Routine CoMissionAnimation();

  ContinueQuestion attempt_;
  int price_ = 0;
  bool isValidFree_ = false;

  std::vector<Ref<PuzzleMission>> missions;
  Ref<engine::Text> price;
  Ref<SceneObject> coin;
  Ref<engine::Image> bg, titleBG;
  Ref<SceneObject> btnVideoAds, character, bgIn, missionArea, alertArea, continueReward;
  std::vector<Ref<SceneObject>> continueRewardList;  // one for each kind of gift
  std::vector<Ref<engine::Text>> rewardCounts;
  Ref<LoseList> loseIcons;

  BOOST_DESCRIBE_CLASS(ContinuePopup, (UIBase), (OnClickOK, OnClickVideoAds, OnClickNo), (),
                       (missions, price, coin, bg, titleBG, btnVideoAds, character, bgIn, missionArea, alertArea,
                        continueReward, continueRewardList, rewardCounts, loseIcons))
};
