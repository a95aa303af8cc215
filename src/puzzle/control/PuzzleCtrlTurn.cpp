// Taps, the turn that each of them begins, and how the turn ends.

#include <algorithm>

#include "foundation/Guard.h"
#include "foundation/ZDSoundHelper.h"
#include "puzzle/control/Blasts.h"
#include "puzzle/control/ClearBonus.h"
#include "puzzle/control/Matches.h"
#include "puzzle/control/ObstacleTurns.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/control/Specials.h"
#include "puzzle/control/StartBoosters.h"
#include "puzzle/control/TapRating.h"
#include "puzzle/control/WaterLevel.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/level/ObstacleRules.h"
#include "puzzle/level/ZadiVarerConstant.h"
#include "puzzle/views/LayerHandler.h"
#include "puzzle/views/PuzzleProgress.h"
#include "ui/widgets/SceneObjectExt2.h"

namespace {

const ZadiVarerConstant::Timing& Timing() { return ZadiVarerConstant::Instance().timing; }

}  // namespace

void PuzzleCtrl::Tick() {
  hintTime_ += World::Current().clock.Delta();
  if (hintTime_ > 5) {
    hintTime_ = 0;
    ShowHintBlock();
  }
}

void PuzzleCtrl::ShowHintBlock() try {
  if (IsTouchBlocker() || !level_) return;
  if (const BlockList hint = Draw(grid->GetHintLists()); !hint.empty()) grid->StartHintAnimation(hint);
}
FAILS_WITH()

// ---- taps ----

// Whichever is armed is disarmed first, so that changing to another takes two presses.
bool PuzzleCtrl::Arm(UseItem item) {
  useItem_ = useItem_ == UseItem::NONE ? item : UseItem::NONE;
  return useItem_ != UseItem::NONE;
}

void PuzzleCtrl::TouchDownBlock(Ref<BlockHandler> touchBlock) try {
  const Point cell = touchBlock->point;
  if (IsTouchBlocker() || checks_ > 0 || !grid->IsValidMap(cell.x, cell.y)) return;
  if (touchLimit <= 0 && useItem_ == UseItem::NONE) return;  // the level ends as soon as the board rests
  if (!grid->IsExtantBlock(touchBlock) || touchBlock->moveType != MoveDirectionType::NONE) return;
  // A pinwheel reaches the whole board, which has to stand still for it.
  if (touchBlock->info.Is(BlockItem::POP) && grid->IsMovingBlock()) return;
  grid->StopHintAnimation();
  CoTouch(touchBlock);
}
FAILS_WITH()

void PuzzleCtrl::TutorialTouch(Point point) try {
  const Ref<BlockHandler> block = grid->Blocks()[point];
  if (tapHolds_ == 0 && block->moveType == MoveDirectionType::NONE) CoTouch(block);
}
FAILS_WITH()

bool PuzzleCtrl::MLTouch(Point point) try {
  if (const Ref<BlockHandler> block = grid->Blocks()[point]) TouchDownBlock(block);
  return true;
}
FAILS_WITH(false)

bool PuzzleCtrl::IsValidMLPoint(Point point) const try {
  return grid->Blocks().Contains(point) && grid->Blocks()[point] && TakesTap(grid->Blocks()[point], useItem_);
}
FAILS_WITH(false)

std::vector<int> PuzzleCtrl::GetRecommendRates(const HeuristicChoice& heuristicChoice) const try {
  return RateTaps(*this, useItem_ != UseItem::NONE, heuristicChoice);
}
FAILS_WITH({})

// Whether the block pops or goes off by itself.
bool PuzzleCtrl::TakesTap(const Ref<BlockHandler>& block, UseItem item) const {
  if (!grid->IsValidTouchLayer(block->point, item != UseItem::NONE)) return false;
  if (block->info.Is(BlockType::ITEM)) return true;
  return BlockGrid::IsValidNormalTouchBlock(block->info) && grid->GetNormalMatchBlock(block).size() >= 2;
}

// Whether a booster can do something there.
bool PuzzleCtrl::IsValidItem(const Ref<BlockHandler>& block, UseItem item) const {
  const BlockInfo& info = block->info;
  if (item == UseItem::SHUFFLE) return checks_ == 0 && !grid->IsGameOverMap();
  if (!grid->IsValidTouchLayer(block->point, true)) return false;
  if (grid->IsCaged(block->point)) return true;
  return !info.Is(BlockType::SINKER) && !info.Is(BlockBlocker::BROOCH) && !info.Is(BlockBlocker::STRAWBERRYCLOSE) &&
         !(info.Is(BlockBlocker::MARVANE) && info.blockLife <= 0);
}

// It shakes its head and ducks a little: a turn alone does not show on what is round.
static void ShakeHead(const Ref<SceneObject>& refusing) {
  const float seconds = Timing().rotateDurationWhenInvalidTouchArea;
  SceneObjectExt2::ShakeRot(refusing, seconds, Timing().rotateAngleWhenInvalidTouchArea);
  const Vec3 place = refusing->Position(), scale = refusing->Scale();
  const Vec3 aside{0.06f * Coordinate::Now().sizeX, 0, 0};
  Sequence::Begin()
      .Append(MoveTo(refusing, place + aside, 0.04f))
      .Append(MoveTo(refusing, place - aside, 0.07f))
      .Append(MoveTo(refusing, place + aside, 0.07f))
      .Append(MoveTo(refusing, place - aside * 0.5f, 0.06f))
      .Append(MoveTo(refusing, place, 0.05f))
      .Named(Ref<engine::Living>(refusing));
  ScaleTo(refusing, scale, 0.25f).From(scale * Vec3{1.06f, 0.9f, 1}).Eased(Ease::OutQuad);
}

// What refuses the tap is the cell's layer or the block.
void PuzzleCtrl::RefuseTap(const Ref<BlockHandler>& block, UseItem item) {
  Ref<SceneObject> refusing;
  if (!grid->IsValidTouchLayer(block->point, item != UseItem::NONE))
    refusing = &grid->Layers()[block->point]->Object();
  else if (!IsWide(block->info))
    refusing = &block->Object();
  if (!refusing) return;
  ShakeHead(refusing);
  ZDSoundHelper::Play("wrong", false, 0.5f);
}

// ---- the turn ----

void PuzzleCtrl::SpendMove() {
  ++totalTouchCount;
  --touchLimit;
  PuzzleCtrlEventHandler::Current().onRemainCount(touchLimit, false);
}

Routine PuzzleCtrl::CoTouch(Ref<BlockHandler> touchBlock) {
  const Hold taps(tapHolds_);
  cloudCount = 0;
  water->BeginTurn();
  isFailTold_ = false;
  hintTime_ = 0;

  // The booster that is armed now is the one that counts, whatever the player presses meanwhile.
  const UseItem item = useItem_;
  const bool isItem = item != UseItem::NONE;
  if (!(isItem ? IsValidItem(touchBlock, item) : TakesTap(touchBlock, item))) {
    if (item != UseItem::SHUFFLE) RefuseTap(touchBlock, item);
    co_await EndOfFrame();
    co_return;
  }
  if (isItem) {
    useItem_ = UseItem::NONE;
    PuzzleCtrlEventHandler::Current().onUseItem(item, true);
  }
  if (item == UseItem::SHUFFLE) {
    co_await CoChangeBlock(false, true);
    co_return;
  }
  if (isItem) {
    co_await CoNormalItemMatch(*this, touchBlock, item);
    co_await CoMove();
  } else if (touchBlock->info.Is(BlockType::ITEM)) {
    SpendMove();
    co_await CoComposesItemMatch(*this, touchBlock);
    co_await CoMove();
  } else {
    SpendMove();
    co_await CoNormalMatch(*this, touchBlock);
    CoMove();  // the player may tap again meanwhile
  }
  co_await CoFinishTurn(isItem);
}

// Boosters give the obstacles no turn.
Routine PuzzleCtrl::CoFinishTurn(bool isItem) {
  PuzzleCtrlEventHandler::Current().onTouchCount(totalTouchCount);
  grid->StopHintAnimation();
  if (touchLimit <= 0 && !goals.AreMet()) co_await CoWaitingBlockStable();
  CoClear();
  if (!isWon_) {
    if (!isItem) co_await Seconds(MoveObstacles(*this));
    co_await CoDecideFail();
    if (!grid->IsMovingBlock()) CoChangeBlock(false, false);
  }
  grid->SetInitAction();
  if (startBoosters->AnyWait() && !isWon_) {
    co_await Seconds(0.2f);
    co_await startBoosters->CoPlaceAll();
  }
  co_await EndOfFrame();
}

Routine PuzzleCtrl::CoWaitingBlockStable() {
  if (!IsStable()) co_await Until([this] { return IsStable(); });
}

// ---- lost ----

// No move is left, and no shuffle could bring one.
bool PuzzleCtrl::IsDeadBoard() const {
  return grid->IsGameOverMap() || !(grid->CheckValid() || grid->FindPossibleMove());
}

// Why the level would be lost now, if it would. On a dead board more moves would help nobody, so it comes first.
std::optional<GameOver> PuzzleCtrl::Verdict() const {
  if (isFailTold_ || isWon_ || goals.AreMet()) return {};
  if (IsDeadBoard()) return GameOver::NOTOUCHBLOCK;
  return touchLimit <= 0 ? std::optional(GameOver::TOUCHLIMIT) : std::nullopt;
}

// The verdict counts when it holds for a while on a board at rest, and once a turn: each time costs a life.
Routine PuzzleCtrl::CoDecideFail() {
  const Hold taps(tapHolds_);
  while (const auto verdict = Verdict()) {
    co_await CoWaitingBlockStable();
    if (Verdict() != verdict) continue;
    co_await Seconds(verdict == GameOver::TOUCHLIMIT ? Timing().gameOverWaitingDurationByTouchLimit
                                                     : Timing().gameOverWaitingDuration);
    if (!IsStable() || Verdict() != verdict) continue;
    isFailTold_ = true;
    PuzzleCtrlEventHandler::Current().onPuzzleFail(*verdict);
    // Whoever heard it may have begun another attempt, which ends this one here.
    co_await EndOfFrame();
  }
}

// ---- won ----

// Begins when the goals are met, once.
Routine PuzzleCtrl::CoClear() {
  if (isWon_ || !goals.AreMet()) co_return;
  isWon_ = true;
  NoteSkipScore();
  PuzzleCtrlEventHandler::Current().onGoalsMet();
  useItem_ = UseItem::NONE;
  grid->StopHintAnimation();

  co_await CoWaitingBlockStable();
  co_await Seconds(Timing().clearPreDelay);
  grid->InitBlockState();
  NoteSkipScore();
  PuzzleCtrlEventHandler::Current().onPuzzlePrevClear(scoreInfo_);

  co_await clearBonus->CoClearAnimation();
  FinishClear(std::max(scoreInfo_.score, skipScore_));
}

// What the rest of the moves would bring on average, for the player who skips it.
void PuzzleCtrl::NoteSkipScore() {
  const auto& score = ZadiVarerConstant::Instance().score;
  skipScore_ = scoreInfo_.score +
               touchLimit * (score.skipScoreTouchLimitMultiplyValue1 + score.skipScoreTouchLimitMultiplyValue2);
  scoreInfo_.touchCount = totalTouchCount;
}

// A won level has at least one star.
void PuzzleCtrl::FinishClear(int score) {
  scoreInfo_.score = level_->starCondition.empty() ? score : std::max(score, level_->starCondition.front());
  scoreProgress->SetProgress(scoreInfo_);
  PuzzleCtrlEventHandler::Current().onPuzzleClear(scoreInfo_, totalTouchCount);
}

void PuzzleCtrl::SkipBonus() try {
  Halt();
  FinishClear(skipScore_);
}
FAILS_WITH()

void PuzzleCtrl::EndIfWon() try {
  CoClear();  // the last goal may have been met in this very turn
  if (!isWon_) return;
  Halt();
  FinishClear(std::max(scoreInfo_.score, skipScore_));
}
FAILS_WITH()

bool PuzzleCtrl::IsSkippable() const { return clearBonus->IsSkippable(); }
