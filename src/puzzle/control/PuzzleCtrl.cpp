/*
 * Takes a level from its records to a board that can be tapped, and lets a failed attempt go on.
 * LoadLevel stops what still runs, resets the shared state, measures and fills the grid, then
 * starts CoStart, which waits on the flag that SetCloseReadyRibbon sets. CoStart and
 * CoChangeContinueBlock end alike: they queue specials, place them and check the board, with taps
 * held until the routine is done.
 */
#include "puzzle/control/PuzzleCtrl.h"

#include "foundation/Guard.h"
#include "puzzle/control/BoardShake.h"
#include "puzzle/control/BoardWindow.h"
#include "puzzle/control/ClearBonus.h"
#include "puzzle/control/StartBoosters.h"
#include "puzzle/control/WaterLevel.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/level/MapStatus.h"
#include "puzzle/views/BlockAnimation.h"
#include "puzzle/views/GridBound.h"
#include "puzzle/views/PlayDirectionHandler.h"
#include "puzzle/views/PuzzleProgress.h"

// How a level begins.

namespace {

// A level's records stand column by column. One that it does not have is empty.
template <class Record>
Record RecordOf(const std::vector<Record>& records, Point cell) {
  // With a height of 9, cell (2, 3) has index 2 * 9 + 3 = 21, so a list of 21 records or fewer
  // gives an empty one.
  const auto index = static_cast<std::size_t>(cell.x * Coordinate::Now().height + cell.y);
  return index < records.size() ? records[index] : Record{};
}

CellRange AllCells() { return {Coordinate::Now().width, Coordinate::Now().height}; }

}  // namespace

void PuzzleCtrl::LoadLevel(const LevelStart& start) try {
  Halt();
  PuzzleCtrlEventHandler::Current().onBegin();
  // The level must be stored before EasyRate and GenerateBoard run, since both read level_.
  const Data::LevelData& level = level_.emplace(start.level);
  totalTouchCount = 0;
  touchLimit = level.touchLimit;
  scoreInfo_ = {};
  isReadyRibbonPopupClose_ = isWon_ = isFailTold_ = isMoveDue_ = false;
  // Starts at one, as if a cloud had gone, so that none grows for want of it.
  cloudCount = 1;
  hintTime_ = 0;
  useItem_ = UseItem::NONE;
  shuffling->SetActive(false);

  currentRate_ = start.isEasy ? EasyRate() : level.rate;
  // Each countdown keeps the index of its rule and starts at the full interval.
  spawnIntervals_.clear();
  for (const SpawnInfo& rule : level.spawnInfo) spawnIntervals_.push_back(rule.interval);
  // AllCells and RecordOf read these measures, so they must be set before the board is generated.
  Coordinate::Measure(level.width, level.height);
  MapStatus::SetMapState(*level_);
  GenerateBoard();
  goals.Begin(level, missions);
  scoreProgress->Init(level.starCondition);
  startBoosters->Begin(*this, start);
  clearBonus->Begin(*this);
  shake->Begin(&Object());
  window->Begin(grid, start);
  CoStart();
}
FAILS_WITH()

// Nothing of the attempt goes on.
void PuzzleCtrl::Halt() {
  StopRoutines();
  for (const Ref<Component>& part : std::initializer_list<Ref<Component>>{startBoosters, clearBonus, water})
    part->StopRoutines();
  shake->Stop();
  BlockAnimation::ClearBonusTimeEffect();
  clearBonus->SetSkippable(false);
}

// Falls back on the normal weights when the level has no easy ones.
const std::vector<int>& PuzzleCtrl::EasyRate() const {
  return level_->easyRate.empty() ? level_->rate : level_->easyRate;
}

// Each pass covers the whole board before the next one starts. The ground is laid from the layers,
// so they come first, and Build needs currentRate_ set by then.
void PuzzleCtrl::GenerateBoard() {
  grid->Init();
  for (const Point cell : AllCells()) grid->CreateDirection(cell, RecordOf(level_->directionInfo, cell));
  for (const Point cell : AllCells()) grid->CreateLayer(cell, RecordOf(level_->layerInfo, cell), false);
  Byte2LayeredBoard();
  for (const Point cell : AllCells()) Build(cell, RecordOf(level_->blockInfo, cell));
  grid->SetMarvane();
  water->Begin(grid);
  grid->SetOrderMoveAndSinkerHolePoints();
}

// The ground under the cells and the frame round them.
void PuzzleCtrl::Byte2LayeredBoard() {
  PointList cells;
  for (const Point cell : AllCells())
    if (grid->Layers()[cell]) cells.push_back(cell);
  SceneObject& board = boundboard->Object();
  board.SetParent(&grid->Object(), SceneObject::Keep::World);
  boundboard->blockScale = {Coordinate::Now().sizeX, Coordinate::Now().sizeY};
  board.SetPosition(Coordinate::PuzzleToWorld({0, 0}));
  boundboard->SetBlockPositions(cells);
}

// When the screen is ready: first the specials that the player brought, then the board must hold a move.
Routine PuzzleCtrl::CoStart() {
  const Hold taps(tapHolds_);
  // The ribbon may be closed already; then there is nothing to wait for.
  if (!isReadyRibbonPopupClose_) co_await Until([this] { return isReadyRibbonPopupClose_; });
  startBoosters->QueueStart();
  co_await startBoosters->CoPlaceAll();
  co_await CoChangeBlock(true, false);
  PuzzleCtrlEventHandler::Current().onTouchCount(totalTouchCount);
}

void PuzzleCtrl::SetCloseReadyRibbon() try {
  if (MapStatus::Current() == MapState::WIND)
    for (const Ref<PlayDirectionHandler>& arrows : grid->PlayDirections()) arrows->StartAnimation();
  isReadyRibbonPopupClose_ = true;
}
FAILS_WITH()

// ---- after a failure ----

void PuzzleCtrl::SetRetryReward(int retryCount) { startBoosters->SetRetryReward(retryCount); }

void PuzzleCtrl::AddMove(int, int addMoveCount) {
  // Adds to what is left: 2 moves and 5 more make 7, and the screen is told the total.
  touchLimit += addMoveCount;
  PuzzleCtrlEventHandler::Current().onRemainCount(touchLimit, true);
}

Routine PuzzleCtrl::CoChangeContinueBlock() {
  const Hold taps(tapHolds_);
  isFailTold_ = false;
  startBoosters->QueueRetryReward();
  co_await startBoosters->CoPlaceAll();
  co_await CoChangeBlock(true, false);
}

void PuzzleCtrl::OnWinningStreakAnimationEventCallback(Vec3 startPos, int idx) try {
  startBoosters->RevealStreak(startPos, idx);
}
FAILS_WITH()
