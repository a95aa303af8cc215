#pragma once

#include <boost/describe.hpp>
#include <optional>
#include <vector>

#include "puzzle/control/GoalPanel.h"
#include "puzzle/control/Hold.h"
#include "puzzle/control/PuzzleCtrlEventHandler.h"
#include "puzzle/control/PuzzleCtrlInterface.h"
#include "puzzle/level/LevelData.h"
#include "puzzle/views/BlockHandler.h"

class BoardShake;
class BoardWindow;
class ClearBonus;
class GridBound;
class PuzzleMission;
class PuzzleProgress;
class StartBoosters;
class WaterLevel;
struct HeuristicChoice;

// Plays one level: builds its board, turns each tap into a turn, counts moves, goals and points, and tells the play
// screen through PuzzleCtrlEventHandler. What a tap takes and how blocks fall is the board's; how things look is the
// views'.
//
// A turn: the tap takes a group or a special (Matches) or what a blast reaches (Blasts); every hit goes through
// DestroyBlock, which asks the obstacles' rules (ObstacleHits); the rest falls and new blocks come in; then the
// obstacles move (ObstacleTurns), and the level is won, lost or goes on. Falling goes on while the player taps again.
class PuzzleCtrl final : public Component, public PuzzleCtrlInterface, public BlockTouchListener {
 public:
  int touchLimit = 0;       // moves left
  int totalTouchCount = 0;  // moves spent in this attempt

  Ref<SceneObject> missionRoot;  // of the goal panel
  Ref<BlockGrid> grid;
  std::vector<Ref<PuzzleMission>> missions;  // the four views of goals, those that the level needs first

  // ---- the play screen ----

  Ref<SceneObject> Transform() override { return &Object(); }
  void LoadLevel(const LevelStart& start) override;
  void SetCloseReadyRibbon() override;

  PointList GetBlockTypePoints(const BlockInfo& info) override { return grid->GetBlockTypePoints(info); }
  PointList GetLayerTypePoints(const LayerInfo& info) override { return grid->GetLayerTypePoints(info); }
  PointList GetLayerType2Points(const LayerInfo& info) override { return grid->GetLayerType2Points(info); }
  std::vector<Ref<SceneObject>> GetTutorialSinkerHoles() const { return grid->SinkerHoles(); }
  const LevelGoals& Goals() const override { return goals.Goals(); }
  const ScoreInfo& Score() const { return scoreInfo_; }

  bool UseItemDrill() override { return Arm(UseItem::DRILL); }
  bool UseItemCol() override { return Arm(UseItem::COL); }
  bool UseItemRow() override { return Arm(UseItem::ROW); }
  bool UseItemShuffle() override { return Arm(UseItem::SHUFFLE); }
  bool IsArmed() override { return useItem_ != UseItem::NONE; }

  // A failed level goes on: the screen chooses the reward when it fails, and starts the other two when the player
  // continues.
  void SetRetryReward(int retryCount);
  void AddMove(int retryCount, int addMoveCount) override;
  Routine CoChangeContinueBlock();

  // One special of the winning streak flies in from there.
  void OnWinningStreakAnimationEventCallback(Vec3 startPos, int idx);

  // The rest of the bonus may be skipped with a tap anywhere.
  bool IsSkippable() const;

  // ---- taps ----

  void TouchDownBlock(Ref<BlockHandler> touchBlock) override;
  void TutorialTouch(Point point) override;
  bool IsTouchBlocker() override { return tapHolds_ > 0 || isWon_; }
  // Taps wait for as long as it lives.
  Hold HoldTaps() { return Hold(tapHolds_); }

  void Tick() override;

  // ---- the automatic player ----

  bool MLTouch(Point point);
  // Whether a tap there would spend a move.
  bool IsValidMLPoint(Point point) const;
  // Nothing falls and nothing is left to refill.
  bool IsStable() const { return passes_ == 0; }
  // How good a tap on each cell of the window would be, row by row from the lowest; nothing on failure.
  std::vector<int> GetRecommendRates(const HeuristicChoice& heuristicChoice) const;

  // ---- the rules of blocks, specials and obstacles ----

  GoalPanel goals;
  Ref<WaterLevel> water;
  Ref<BoardShake> shake;
  int cloudCount = 1;  // clouds that the turn destroyed; with none, one grows

  const Data::LevelData& Level() const { return level_.value(); }
  // The goals are met: no more taps.
  bool IsWon() const { return isWon_; }
  void AddScore(int points);

  // Makes a cell's block, or lets the one that is there become something else.
  void Build(Point cell, const BlockInfo& info);
  void Rebuild(const Ref<BlockHandler>& block) { Build(block->point, block->info); }
  void PlaceSpecial(const Ref<BlockHandler>& block, BlockItem kind);

  // The one place where a hit takes effect, on a block or on what lies over it.
  void DestroyBlock(Ref<BlockHandler> destroyBlock, bool isAnimation, BlockColor rootColor);
  void DestroyLayer(Point cell, const BlockInfo& info);
  // Lets the board fall and fills it up. Ends when it rests, or at once when it falls already.
  Routine CoMove();

  // The player has seen enough of the bonus.
  void SkipBonus();
  // He is called away. A level whose goals are met ends here, and he keeps all that it has brought so far.
  void EndIfWon();

 private:
  // ---- the beginning ----

  void Halt();
  const std::vector<int>& EasyRate() const;
  void GenerateBoard();
  void Byte2LayeredBoard();
  Routine CoStart();

  // ---- a turn ----

  bool Arm(UseItem item);
  void ShowHintBlock();
  bool TakesTap(const Ref<BlockHandler>& block, UseItem item) const;
  bool IsValidItem(const Ref<BlockHandler>& block, UseItem item) const;
  void RefuseTap(const Ref<BlockHandler>& block, UseItem item);
  void SpendMove();
  Routine CoTouch(Ref<BlockHandler> touchBlock);
  Routine CoFinishTurn(bool isItem);

  Routine CoMoveBlock();
  bool RemoveFinalSinkers();
  void SetChangeOutBlock();
  Routine CoWaitingBlockStable();

  // ---- board check ----

  Routine CoChangeBlock(bool isStart, bool isItem);
  Routine CoShowShuffle(bool isItem);
  Routine CoShufflingMessage();
  void ShuffleUntilValid(bool isItem);

  // ---- the verdict ----

  bool IsDeadBoard() const;
  std::optional<GameOver> Verdict() const;
  Routine CoDecideFail();
  Routine CoClear();
  void NoteSkipScore();
  void FinishClear(int score);

  // The attempt.
  std::optional<Data::LevelData> level_;
  std::vector<int> currentRate_;     // the colours' weights for new blocks
  std::vector<int> spawnIntervals_;  // a countdown for each of the level's spawn rules
  ScoreInfo scoreInfo_;
  int skipScore_ = 0;                // for whoever skips the bonus
  UseItem useItem_ = UseItem::NONE;  // armed for the next tap
  float hintTime_ = 0;               // seconds since the last tap or hint

  // What runs. Taps wait for whoever holds them; a pass lets the board fall and refill, a check may shuffle it.
  int tapHolds_ = 0, passes_ = 0, checks_ = 0;
  bool isMoveDue_ = false;   // more was destroyed while a pass ran
  bool isFailTold_ = false;  // in this turn
  bool isReadyRibbonPopupClose_ = false;
  bool isWon_ = false;

  // Parts of the scene.
  Ref<BoardWindow> window;
  Ref<StartBoosters> startBoosters;
  Ref<ClearBonus> clearBonus;
  Ref<PuzzleProgress> scoreProgress;
  Ref<SceneObject> shuffling;
  Ref<GridBound> boundboard;

  BOOST_DESCRIBE_CLASS(PuzzleCtrl, (), (missionRoot, grid, missions, water, shake), (),
                       (window, startBoosters, clearBonus, scoreProgress, shuffling, boundboard))
};
