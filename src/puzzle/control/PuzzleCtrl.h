#pragma once

#include <array>
#include <boost/describe.hpp>
#include <optional>
#include <string>
#include <vector>

#include "puzzle/control/BoosterChain.h"
#include "puzzle/control/Hold.h"
#include "puzzle/control/PuzzleCtrlEventHandler.h"
#include "puzzle/control/PuzzleCtrlInterface.h"
#include "puzzle/level/LevelData.h"
#include "puzzle/views/BlockHandler.h"
#include "puzzle/views/ClearRibbon.h"

class DoomedBlocks;
class EdgeMask;
class GridBound;
class PuzzleProgress;
struct HeuristicChoice;
namespace engine {
class Animator;
class Particles;
}  // namespace engine

// Plays one level: builds its board, turns each tap into a turn, counts moves, goals and points, and tells the play
// screen through PuzzleCtrlEventHandler. What a tap takes and how blocks fall is the board's; how things look is the
// views'.
//
// A turn: the tap takes a group, a special or what a booster reaches; every hit goes through DestroyBlock; the rest
// falls and new blocks come in; then the obstacles move, and the level is won, lost or goes on. Falling goes on while
// the player taps again.
class PuzzleCtrl final : public Component, public PuzzleCtrlInterface, public BlockTouchListener, public SkipListener {
 public:
  int touchLimit = 0;           // moves left
  int totalTouchCount = 0;      // moves spent in this attempt
  int collectMissionCount = 0;  // what the attempt brings to the weekday's mission

  Ref<SceneObject> missionRoot;  // of the goal panel
  Ref<BlockGrid> grid;
  MissionList missions;  // the four views of goals, those that the level needs first

  // ---- the play screen ----

  Ref<SceneObject> Transform() override { return &Object(); }
  void LoadLevel(const Data::LevelData& level, int winningStreakLevel, const BoosterSlots& useBoosters,
                 bool freeBooster, std::function<void()> callback) override;
  void SetCloseReadyRibbon() override;

  PointList GetBlockTypePoints(const BlockInfo& info) override { return grid->GetBlockTypePoints(info); }
  PointList GetLayerTypePoints(const LayerInfo& info) override { return grid->GetLayerTypePoints(info); }
  PointList GetLayerType2Points(const LayerInfo& info) override { return grid->GetLayerType2Points(info); }
  std::vector<Ref<SceneObject>> GetTutorialSinkerHoles() const { return grid->SinkerHoles(); }
  const MissionList& GetMissions() override { return missions; }

  bool UseItemDrill() override { return Arm(UseItem::DRILL); }
  bool UseItemCol() override { return Arm(UseItem::COL); }
  bool UseItemRow() override { return Arm(UseItem::ROW); }
  bool UseItemShuffle() override { return Arm(UseItem::SHUFFLE); }

  // A failed level goes on: the screen chooses the reward when it fails, and starts the other two when the player
  // continues.
  void SetRetryReward(int retryCount);
  void AddMove(int retryCount, int addMoveCount) override;
  Routine CoChangeContinueBlock();

  // One special of the winning streak flies in from there.
  void OnWinningStreakAnimationEventCallback(Vec3 startPos, int idx);

  // The rest of the bonus may be skipped with a tap anywhere.
  bool IsSkippable() const { return isSkippable_; }
  void SetSkippable(bool isSkippable) override;

  // ---- taps ----

  void TouchDownBlock(Ref<BlockHandler> touchBlock) override;
  void TutorialTouch(Point point) override;
  bool IsTouchBlocker() override { return tapHolds_ > 0 || isClearBlocker_; }

  void Tick() override;

  // ---- the automatic player ----

  bool MLTouch(Point point);
  // Whether a tap there would spend a move.
  bool IsValidMLPoint(Point point) const;
  // Nothing falls and nothing is left to refill.
  bool IsStable() const { return passes_ == 0; }
  // How good a tap on each cell of the window would be, row by row from the lowest; nothing on failure.
  std::vector<int> GetRecommendRates(const HeuristicChoice& heuristicChoice);

 private:
  using Goal = Ref<PuzzleMission>;

  // ---- the beginning ----

  void LeaveAttempt();
  void ChooseRate();
  const std::vector<int>& EasyRate() const;
  void GenerateBoard();
  void Byte2LayeredBoard();
  void SetMission();
  Routine CoStart();

  // ---- the window of a board that scrolls ----

  void SetGridPosition(std::function<void()> callback);
  Vec3 BoardPosition(int centerX, int centerY) const;
  void MakeMasks();
  template <class View>
  void AddMask(MapMask side, int line, const Ref<SceneObject>& parent, const char* name, Vec3 position, bool isFirst);
  void RefreshMasks();
  Tween PanTo(Vec3 position, float seconds);
  bool MoveWindow();
  Routine CoMoveMap();
  void SetChangeOutBlock();
  void ChangeOutBlock(Point cell);

  // ---- a turn ----

  void ShowHintBlock();
  bool TakesTap(const Ref<BlockHandler>& block, UseItem item) const;
  bool IsValidItem(const Ref<BlockHandler>& block, UseItem item) const;
  void RefuseTap(const Ref<BlockHandler>& block, UseItem item);
  Routine CoTouch(Ref<BlockHandler> touchBlock);
  Routine CoFinishTurn(bool isItem);
  Routine CoTouchAfterBlockChange();
  Routine CoWaitingBlockStable();
  bool IsDeadBoard() const;
  std::optional<GameOver> Verdict() const;
  Routine CoDecideFail();

  Routine CoMove();
  Routine CoMoveBlock();
  bool RemoveFinalSinkers();

  // ---- what a tap takes ----

  void SpendMove();
  Routine CoNormalMatch(Ref<BlockHandler> touchBlock);
  Routine CoComposesNormalMatch(BlockList matchBlocks, Ref<BlockHandler> touchBlock);
  void CrushGroup(const BlockList& group, BlockColor color);
  Routine CoComposesItemMatch(Ref<BlockHandler> touchBlock);
  Routine CoExtendedMatch(Ref<BlockHandler> touchBlock);
  Routine CoDelayExtendBlock(Ref<BlockHandler> extendBlock, BlockItem item, float delay);
  Routine CoSetItemComposes(Ref<BlockHandler> touchBlock);

  // ---- blasts ----

  Routine CoNormalItemMatch(Ref<BlockHandler> touchBlock, UseItem item);
  Routine CoFireAll(BlockList specials);
  BlockList GetBlastArea(const Ref<BlockHandler>& source, UseItem item);
  Routine CoItemMatchCrash(BlockList matchBlocks, UseItem item);
  int BlastDistance(Point cell, Point source, const BlockInfo& info, UseItem item) const;
  BlockList CollectTargets(const BlockList& blast, DoomedBlocks& doomed);
  Routine CoPopCrash(BlockInfo source, Vec3 place, BlockList targets);

  // ---- hits ----

  struct HitRule;
  static const HitRule* RuleOf(const BlockInfo& info);

  void DestroyBlock(Ref<BlockHandler> destroyBlock, bool isAnimation, BlockColor rootColor);
  void DestroyLayer(Point cell, const BlockInfo& info);
  void SetAfterProcessing();

  // What a hit does. False: it ends here, and the layer of the cell feels nothing.
  bool HitCommon(const Ref<BlockHandler>& block, BlockColor rootColor);
  bool HitNothing(const Ref<BlockHandler>& block, BlockColor rootColor);
  bool HitMainBlock(const Ref<BlockHandler>& block, BlockColor rootColor);
  bool HitCups(const Ref<BlockHandler>& block, BlockColor rootColor);
  bool HitBigSinker(const Ref<BlockHandler>& block, BlockColor rootColor);
  bool HitHive(const Ref<BlockHandler>& block, BlockColor rootColor);
  bool HitBrooch(const Ref<BlockHandler>& block, BlockColor rootColor);
  bool HitMushroom(const Ref<BlockHandler>& block, BlockColor rootColor);
  bool HitRafflesia(const Ref<BlockHandler>& block, BlockColor rootColor);
  bool HitCrystal(const Ref<BlockHandler>& block, BlockColor rootColor);
  bool HitLamp(const Ref<BlockHandler>& block, BlockColor rootColor);
  bool HitMarvane(const Ref<BlockHandler>& block, BlockColor rootColor);
  bool HitBalloon(const Ref<BlockHandler>& block, BlockColor rootColor);
  bool HitButterfly(const Ref<BlockHandler>& block, BlockColor rootColor);
  bool HitBubbleMaker(const Ref<BlockHandler>& block, BlockColor rootColor);
  bool HitBath(const Ref<BlockHandler>& block, BlockColor rootColor);

  bool WearDown(const Ref<BlockHandler>& block);
  void Rebuild(const Ref<BlockHandler>& block);
  void Remove(const Ref<BlockHandler>& block);
  void RemoveLarge(const Ref<BlockHandler>& block);
  Ref<BlockHandler> MainBlock(const Ref<BlockHandler>& block) const;
  bool IsCaged(Point cell) const;
  void CountForWeekday(const BlockInfo& info);
  void AddScore(int points);
  void CountGoals(const BlockInfo& info, Vec3 start, Vec3 offset = {}, float size = 1);
  std::vector<Goal> OpenGoals(BlockBlocker kind) const;

  void CrushAnimation(const Ref<BlockHandler>& crushBlock);
  void CrushItemAnimation(UseItem item, Vec3 position);
  Routine ShakeMap(float delay);
  void RestScreen();

  // ---- the obstacles' turn; each gives the seconds that the turn waits for it ----

  float SetCloud();
  Routine CoGrowCloud(Point cell);
  float ChangeColors(const BlockList& blocks, float outSeconds, float inSeconds);
  Routine CoChangeColors(BlockList blocks, float outSeconds, float inSeconds);
  float ChangeDustLayer();
  Routine CoChangeDustAnimation(Ref<LayerHandler> dust, Ref<LayerHandler> normalLayer);
  void Regrow(const BlockList& blocks);

  void SetDirection(DirectionType direction, int count);
  void SetWater(bool isStart);
  Routine CoSetWater(bool isStart);

  // ---- board check ----

  Routine CoChangeBlock(bool isStart, bool isItem);
  Routine CoShowShuffle(bool isItem);
  Routine CoShufflingMessage();
  void ShuffleUntilValid(bool isItem);

  // ---- the level is won ----

  bool AreGoalsMet() const;
  Routine CoClear();
  Routine CoJewelBlast();
  Routine CoClearAnimation();
  Routine CoDelayClearChangeBlock(Ref<BlockHandler> changeBlock);
  void SkipClearAnimation();
  void FinishClear(int score);
  BlockList GetBonusBlocks(bool& anySpecial) const;
  BlockList GetAllSpecials() const;

  // ---- boosters ----

  bool Arm(UseItem item);
  BlockList GetValidChangeBlock() const;
  void QueueStartBoosters();
  Routine CoRunChains();
  void Place(const Ref<BlockHandler>& block, BlockItem kind);
  Routine CoPlace(Ref<BlockHandler> block, BlockItem kind);
  Routine CoChangeFreeBooster();
  Routine CoChangeBoostersBlock();
  void BookBooster(const std::string& transactionId, const std::string& itemId, BoosterType type);
  Routine CoChangeWinningStreakBlock();
  Routine CoRevealStreak(Ref<BlockHandler> block, Vec3 startPos);
  Routine CoChangeContinueBooster();

  // ---- the automatic player ----

  struct TapRating;
  TapRating RateTap(Point cell, const HeuristicChoice& choice);
  BlockItem GetSpecialType(const BlockList& group, const Ref<BlockHandler>& tapped,
                           const HeuristicChoice& choice) const;
  int GetMissionCount(const BlockList& matchBlocks) const;
  int GetRemainMissionCount() const;

  // The attempt.
  std::optional<Data::LevelData> level_;
  BoosterSlots useBoosters_{};
  bool freeBooster_ = false;
  int winningStreakLevel_ = 0;
  std::vector<int> currentRate_;     // the colours' weights for new blocks
  std::vector<int> spawnIntervals_;  // a countdown for each of the level's spawn rules
  std::vector<Goal> goals_;          // the views that the level needs
  ScoreInfo scoreInfo_;
  BoosterChainContainer boosterChains_;
  std::array<int, 3> retryReward_{};  // how many of each booster a continue brings
  UseItem useItem_ = UseItem::NONE;   // armed for the next tap
  float hintTime_ = 0;                // seconds since the last tap or hint

  // The turn.
  int cloudCount_ = 1;  // clouds that it destroyed; with none, one grows
  bool isChangeWater_ = false;
  bool isFailTold_ = false;

  // What runs. Taps wait for whoever holds them; a pass lets the board fall and refill, a check may shuffle it.
  int tapHolds_ = 0, passes_ = 0, checks_ = 0, shakes_ = 0;
  bool isMoveDue_ = false;   // more was destroyed while a pass ran
  bool isHopeless_ = false;  // the last check found no move and could make none
  bool isReadyRibbonPopupClose_ = false;
  bool isClearBlocker_ = false;  // the goals are met: no more taps
  bool isSkippable_ = false;
  int skipScore_ = 0;
  Vec3 originPosition_;

  // A piece of the window's frame, shown where the board goes on.
  struct Mask {
    MapMask side;
    int line;  // its column or row
    Ref<EdgeMask> view;
  };
  std::vector<Mask> masks_;

  // Parts of the scene.
  Ref<PuzzleProgress> scoreProgress;
  Ref<SceneObject> water;
  Ref<engine::Animator> waterAnimation;
  Ref<engine::Particles> waterParticle;
  Ref<ClearRibbon> clearRibbon;
  Ref<SceneObject> shuffling;
  Ref<GridBound> boundboard;
  Ref<SceneObject> remainCountObj;
  Ref<SceneObject> topMask, bottomMask, leftMask, rightMask;
  Ref<SceneObject> topRoot, bottomRoot;  // the screen above and below the board, which shake with it
  Ref<SceneObject> bonusTimeRoot;

  BOOST_DESCRIBE_CLASS(PuzzleCtrl, (), (missionRoot, grid, missions), (),
                       (scoreProgress, water, waterAnimation, waterParticle, clearRibbon, shuffling, boundboard,
                        remainCountObj, topMask, bottomMask, leftMask, rightMask, topRoot, bottomRoot, bonusTimeRoot))
};
