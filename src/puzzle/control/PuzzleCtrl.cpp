#include "puzzle/control/PuzzleCtrl.h"

#include <fmt/format.h>

#include "analytics/AnalyticsHelper.h"
#include "foundation/Guard.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/level/MapStatus.h"
#include "puzzle/level/Root.h"
#include "puzzle/views/BlockAnimation.h"
#include "puzzle/views/GridBound.h"
#include "puzzle/views/PuzzleMission.h"
#include "puzzle/views/PuzzleProgress.h"
#include "rewards/CollectionSystem.h"

// How a level begins.

namespace {

// A level's records stand column by column. One that it does not have is empty.
template <class Record>
Record RecordOf(const std::vector<Record>& records, Point cell) {
  const auto index = static_cast<std::size_t>(cell.x * Coordinate::height + cell.y);
  return index < records.size() ? records[index] : Record{};
}

CellRange AllCells() { return {Coordinate::width, Coordinate::height}; }

}  // namespace

void PuzzleCtrl::LoadLevel(const Data::LevelData& level, int winningStreakLevel, const BoosterSlots& useBoosters,
                           bool freeBooster, std::function<void()> callback) try {
  LeaveAttempt();
  level_ = level;
  useBoosters_ = useBoosters;
  winningStreakLevel_ = winningStreakLevel;
  freeBooster_ = freeBooster;

  CollectionSystem::Instance().isAnimation = false;
  CollectionSystem::Instance().countGap = 0;
  collectMissionCount = totalTouchCount = 0;
  touchLimit = level.touchLimit;
  scoreInfo_ = {};
  isReadyRibbonPopupClose_ = isClearBlocker_ = isFailTold_ = isMoveDue_ = isHopeless_ = false;
  cloudCount_ = 1;
  hintTime_ = 0;
  useItem_ = UseItem::NONE;
  clearRibbon->Init(Ref<SkipListener>(this, *this));
  shuffling->SetActive(false);

  ChooseRate();
  spawnIntervals_.clear();
  for (const SpawnInfo& rule : level.spawnInfo) spawnIntervals_.push_back(rule.interval);
  MapStatus::SetMapState(*level_);
  GenerateBoard();
  SetMission();
  scoreProgress->Init(level.starCondition);

  originPosition_ = Object().Position();
  SetGridPosition(std::move(callback));
  CoStart();
}
FAILS_WITH()

// Nothing of the attempt before goes on.
void PuzzleCtrl::LeaveAttempt() {
  if (shakes_ > 0) RestScreen();
  StopRoutines();
  BlockAnimation::ClearBonusTimeEffect();
  SetSkippable(false);
}

// After some failures, the level gets easier colours.
void PuzzleCtrl::ChooseRate() {
  if (Root::Data().CurrentEntry().record().failCount < level_->dynamicRate) {
    currentRate_ = level_->rate;
    return;
  }
  currentRate_ = EasyRate();
  AnalyticsHelper::LogEvent("EasyModeLevel", {fmt::format("Level_{}", level_->stage + 1)});
}

const std::vector<int>& PuzzleCtrl::EasyRate() const {
  return level_->easyRate.empty() ? level_->rate : level_->easyRate;
}

void PuzzleCtrl::GenerateBoard() {
  grid->Init();
  for (const Point cell : AllCells()) grid->CreateDirection(cell, RecordOf(level_->directionInfo, cell));
  for (const Point cell : AllCells()) grid->CreateLayer(cell, RecordOf(level_->layerInfo, cell), false);
  Byte2LayeredBoard();
  for (const Point cell : AllCells())
    grid->CreateBlock(&Object(), cell, RecordOf(level_->blockInfo, cell), currentRate_, false, false);
  grid->SetMarvane();
  SetWater(true);
  grid->SetOrderMoveAndSinkerHolePoints();
}

// The ground under the cells and the frame round them.
void PuzzleCtrl::Byte2LayeredBoard() {
  PointList cells;
  for (const Point cell : AllCells())
    if (grid->Layers()[cell]) cells.push_back(cell);
  SceneObject& board = boundboard->Object();
  board.SetParent(&grid->Object(), SceneObject::Keep::World);
  boundboard->blockScale = {Coordinate::sizeX, Coordinate::sizeY};
  board.SetPosition(Coordinate::PuzzleToWorld({0, 0}));
  boundboard->SetBlockPositions(cells);
}

void PuzzleCtrl::SetMission() {
  const bool containsColorPotion = PuzzleMission::MissionParameter::ContainsColorPotion(*level_);
  goals_.clear();
  Goal bubbles, bath;
  for (std::size_t i = 0; i < missions.size(); ++i) {
    const Goal& view = missions[i];
    const bool isUsed = i < level_->missionInfo.size();
    view->Object().SetActive(isUsed);
    if (!isUsed) continue;
    const MissionInfo& goal = level_->missionInfo[i];
    view->Init(goal, {goal, containsColorPotion});
    goals_.push_back(view);
    if (goal.missionType == MissionType::LAYER && goal.type == LayerType::BUBBLE) bubbles = view;
    if (goal.missionType == MissionType::BLOCK && goal.type == BlockType::BLOCKER &&
        goal.detailType == BlockBlocker::BATH)
      bath = view;
  }
  if (bubbles && bath) bubbles->SetBathMission(bath);
}

// When the screen is ready: first the specials that the player brought, then the board must hold a move.
Routine PuzzleCtrl::CoStart() {
  const Hold taps(tapHolds_);
  retryReward_ = {};
  if (!isReadyRibbonPopupClose_) co_await Until([this] { return isReadyRibbonPopupClose_; });
  QueueStartBoosters();
  co_await CoRunChains();
  co_await CoChangeBlock(true, false);
  PuzzleCtrlEventHandler::onTouchCount(totalTouchCount);
}

void PuzzleCtrl::SetSkippable(bool isSkippable) {
  if (std::exchange(isSkippable_, isSkippable) != isSkippable) PuzzleCtrlEventHandler::onToggleIsSkippable(isSkippable);
}

void PuzzleCtrl::AddMove(int, int addMoveCount) {
  touchLimit += addMoveCount;
  PuzzleCtrlEventHandler::onRemainCount(touchLimit, true);
}
