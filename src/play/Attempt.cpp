/*
 * Follows one play of a level from Open to Over, by way of Won when its goals are met, and ties
 * the life, the isPlaying flag and the reports to those changes. Win, Finish and Lose first check
 * the state, so a repeated or late call returns false and charges nothing. SetReady stores the
 * measure of the untouched board that PartLeft needs later.
 */
#include "play/Attempt.h"

#include <algorithm>

#include "gamelog/GameStats.h"
#include "gamelog/LogHelper.h"
#include "lives/HeartSystem.h"
#include "player/Root.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/level/ObstacleRules.h"
#include "rewards/EarnAndSpend.h"
#include "session/Course.h"
#include "session/Director.h"
#include "wallet/Items.h"

// ---- its way ----

void Attempt::Begin(const Ref<PuzzleCtrl>& level) {
  *this = {};
  state_ = State::Open;
  level_ = level;
  // Kept from the start, so that CostsLife passes on how lives stood when the play began, not when
  // it ended.
  isNotUseHeart_ = HeartSystem::IsInfinite();
  LogHelper::StartClearTimer();

  Data::Root& root = Root::Data();
  const bool isOnPath = Course::Current().keepsRecord;
  root.gamedata.Change()->isLastLevelPlay = isOnPath && !root.CurrentEntry().record().isClear;
  // Nobody pays for a level that was left open on the day of the installation.
  if (!Director::Instance().IsFirstSession) {
    // Set only for a play without infinite lives; Release takes it back at the win or the loss.
    root.gamedata.Change()->isPlaying = !isNotUseHeart_;
    if (!isNotUseHeart_ && HeartSystem::IsMax()) HeartSystem::SetPlayHeartTime();
  }
  QelvoStart();
  if (isOnPath) GameStatsGameplayTracker::BeginAttempt();
}

void Attempt::SetReady() { startMissionLifeCount_ = GetMissionLifeCount(); }

bool Attempt::Win() {
  if (!IsOpen()) return false;
  state_ = State::Won;
  movesLeft = level_->touchLimit;
  Release();
  return true;
}

bool Attempt::Finish(const ScoreInfo& scoreInfo, int touchCount) {
  // Closes an attempt that nobody has declared won yet. After a loss this changes nothing, and the
  // next line refuses.
  Win();
  if (state_ != State::Won) return false;
  state_ = State::Over;
  QelvoEndWon(scoreInfo, touchCount);
  OnAttemptEnded()(*level_, true);
  return true;
}

bool Attempt::Lose(GameOver why) {
  if (!IsOpen()) return false;
  state_ = State::Over;
  // Must come before QelvoEndLost, which reads the number of lives to see whether the last one has
  // gone.
  if (CostsLife()) Spend(Where::LevelFail, {{Item::Lives, 1}});
  Release();
  GameStatsGameplayTracker::FinishAttemptNotCleared();
  QelvoEndLost(why);
  OnAttemptEnded()(*level_, false);
  return true;
}

bool Attempt::CostsLife() const { return HeartSystem::CostsLife(isNotUseHeart_); }

// Whoever closes the game from here on pays no life.
void Attempt::Release() {
  HeartSystem::ResetPlayHeartTime();
  Root::Data().gamedata.Change()->isPlaying = false;
}

// ---- what is left to do ----

// The goals that are simple counts.
Attempt::Work Attempt::CountPieces() const {
  Work work;
  for (const auto& [goal, left] : level_->Goals().list) {
    // Outside the layer goals, sinkers and tough blockers are left out: GetMissionLifeCount
    // measures them on the board, and here they would count twice.
    const bool isCounted = goal.missionType == MissionType::LAYER || goal.type == BlockType::NORMAL ||
                           goal.type == BlockType::ITEM ||
                           (goal.type == BlockType::BLOCKER && !IsTough(goal.detailType));
    if (!isCounted) continue;
    work.required += static_cast<float>(goal.missionCount);
    work.remaining += static_cast<float>(left);
  }
  return work;
}

// The way home of what has to fall, and the hits of what takes several.
float Attempt::GetMissionLifeCount() const {
  const auto isMission = [this](const BlockInfo& info) {
    return std::ranges::any_of(level_->Level().missionInfo, [&info](const MissionInfo& goal) {
      return goal.missionType == MissionType::BLOCK && goal.type == info.blockType &&
             goal.detailType == info.detailType;
    });
  };
  int count = 0;
  for (const Point cell : level_->grid->Blocks().Cells()) {
    const Ref<BlockHandler>& block = level_->grid->Blocks()[cell];
    if (!level_->grid->IsExtantBlock(block) || !isMission(block->info)) continue;
    // The 1 keeps a block that is still on the board from counting as done: a sinker in row 4 adds
    // 5 and one in row 0 adds 1, as a tough blocker with blockLife 2 adds 3.
    if (block->info.Is(BlockType::SINKER)) count += cell.y + 1;
    if (block->info.Is(BlockType::BLOCKER) && IsTough(block->info.detailType)) count += block->info.blockLife + 1;
  }
  return static_cast<float>(count);
}

float Attempt::PartLeft() const {
  const Work pieces = CountPieces();
  const float all = pieces.required + startMissionLifeCount_;
  // With 10 pieces required and 4 left, and a board measure that fell from 20 to 8, this is 12 /
  // 30 = 0.4. A level without measurable work gives 1 instead of a division by zero.
  return all > 0 ? (pieces.remaining + GetMissionLifeCount()) / all : 1;
}
