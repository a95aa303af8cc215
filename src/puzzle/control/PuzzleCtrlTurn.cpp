// Taps, the turn that each of them begins, and how the turn ends.

#include <algorithm>

#include "engine/controls/Input.h"
#include "foundation/Guard.h"
#include "foundation/ZDSoundHelper.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/level/ZadiVarerConstant.h"
#include "puzzle/views/LayerHandler.h"
#include "puzzle/views/PuzzleMission.h"
#include "ui/widgets/SceneObjectExt2.h"

namespace {

const ZadiVarerConstant::Timing& Timing() { return ZadiVarerConstant::Instance().timing; }

// Pieces of more than one cell stand still when a tap is refused.
bool IsShakeBlock(const BlockInfo& info) {
  using enum BlockBlocker;
  if (info.Is(BlockSinker::BIGSINKER) || info.Is(BlockSinker::BIGSINKERNEIGHBOR)) return false;
  return std::ranges::none_of(std::array{ACORN, ACORNNEIGHBOR, COLORPOTION, COLORPOTIONNEIGHBOR, HIVE, HIVENEIGHBOR,
                                         MUSHROOM, MUSHROOMNEIGHBOR, MARVANE},
                              [&](BlockBlocker kind) { return info.Is(kind); });
}

}  // namespace

void PuzzleCtrl::Tick() {
  hintTime_ += World::Current().clock.Delta();
  if (hintTime_ > 5) {
    hintTime_ = 0;
    ShowHintBlock();
  }
  if (isSkippable_ && engine::Input::Current().PressEnded()) SkipClearAnimation();
}

void PuzzleCtrl::ShowHintBlock() try {
  if (IsTouchBlocker() || !level_) return;
  const std::vector<BlockList> hints = grid->GetHintLists();
  if (hints.empty()) return;
  const int drawn = World::Current().random.Range(0, static_cast<int>(hints.size()));
  grid->StartHintAnimation(hints[static_cast<std::size_t>(drawn)]);
}
FAILS_WITH()

// ---- taps ----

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
  if (IsCaged(block->point)) return true;
  return !info.Is(BlockType::SINKER) && !info.Is(BlockBlocker::BROOCH) && !info.Is(BlockBlocker::STRAWBERRYCLOSE) &&
         !(info.Is(BlockBlocker::MARVANE) && info.blockLife <= 0);
}

// What refuses the tap shakes its head: the cell's layer or the block.
void PuzzleCtrl::RefuseTap(const Ref<BlockHandler>& block, UseItem item) {
  Ref<SceneObject> refusing;
  if (!grid->IsValidTouchLayer(block->point, item != UseItem::NONE))
    refusing = &grid->Layers()[block->point]->Object();
  else if (IsShakeBlock(block->info))
    refusing = &block->Object();
  if (!refusing) return;
  SceneObjectExt2::ShakeRot(refusing, Timing().rotateDurationWhenInvalidTouchArea,
                            Timing().rotateAngleWhenInvalidTouchArea);
  ZDSoundHelper::Play("wrong", false, 0.5f);
}

// ---- the turn ----

Routine PuzzleCtrl::CoTouch(Ref<BlockHandler> touchBlock) {
  const Hold taps(tapHolds_);
  cloudCount_ = 0;
  isChangeWater_ = isFailTold_ = false;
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
    PuzzleCtrlEventHandler::onUseItem(item, true);
  }
  if (item == UseItem::SHUFFLE) {
    co_await CoChangeBlock(false, true);
    co_return;
  }
  if (isItem) {
    co_await CoNormalItemMatch(touchBlock, item);
    co_await CoMove();
  } else if (touchBlock->info.Is(BlockType::ITEM)) {
    co_await CoComposesItemMatch(touchBlock);
  } else {
    co_await CoNormalMatch(touchBlock);
  }
  co_await CoFinishTurn(isItem);
}

// Boosters give the obstacles no turn.
Routine PuzzleCtrl::CoFinishTurn(bool isItem) {
  PuzzleCtrlEventHandler::onTouchCount(totalTouchCount);
  grid->StopHintAnimation();
  if (touchLimit <= 0) co_await CoWaitingBlockStable();
  CoClear();
  if (!isClearBlocker_) {
    if (!isItem) co_await CoTouchAfterBlockChange();
    co_await CoDecideFail();
    if (!grid->IsMovingBlock()) CoChangeBlock(false, false);
  }
  grid->SetInitAction();
  if (boosterChains_.HasBoosterChain() && !isClearBlocker_) {
    co_await Seconds(0.2f);
    co_await CoRunChains();
  }
  co_await EndOfFrame();
}

// They all move at the same time.
Routine PuzzleCtrl::CoTouchAfterBlockChange() {
  const auto& timing = Timing();
  const float longest = std::max({
      SetCloud(),
      ChangeColors(grid->GetChameleon(), timing.chameleonWSetDuration1, timing.chameleonWSetDuration2),
      ChangeColors(grid->GetColorPot(), timing.colorPotSetDuration1, timing.colorPotSetDuration2),
      grid->ChangeTrapLayer().empty() ? 0 : 0.167f,
      ChangeDustLayer(),
      grid->ChangeMirror().empty() ? 0 : 0.333f,
  });
  Regrow(grid->GetNotChangeFlytrap());
  Regrow(grid->GetNotChangeCrystal());
  co_await Seconds(longest);
}

Routine PuzzleCtrl::CoWaitingBlockStable() {
  if (!IsStable()) co_await Until([this] { return IsStable(); });
}

// ---- lost ----

bool PuzzleCtrl::IsDeadBoard() const { return grid->IsGameOverMap() || (isHopeless_ && !grid->CheckValid()); }

// Why the level would be lost now, if it would. A continue after a dead board brings no moves, so those come first.
std::optional<GameOver> PuzzleCtrl::Verdict() const {
  if (isFailTold_ || isClearBlocker_ || AreGoalsMet()) return {};
  if (touchLimit <= 0) return GameOver::TOUCHLIMIT;
  return IsDeadBoard() ? std::optional(GameOver::NOTOUCHBLOCK) : std::nullopt;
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
    PuzzleCtrlEventHandler::onPuzzleFail(*verdict, missions);
    // Whoever heard it may have begun another attempt, which ends this one here.
    co_await EndOfFrame();
  }
}

// ---- falling ----

// Only one pass runs at a time; what is destroyed meanwhile it takes along.
Routine PuzzleCtrl::CoMove() {
  SetAfterProcessing();
  isMoveDue_ = true;
  if (!IsStable()) co_return;
  const Hold pass(passes_);
  while (std::exchange(isMoveDue_, false)) {
    co_await CoMoveBlock();
    if (!isClearBlocker_ && !AreGoalsMet() && MoveWindow()) {
      const Hold taps(tapHolds_);
      co_await CoMoveMap();
      SetChangeOutBlock();
      isMoveDue_ = true;
      continue;
    }
    co_await CoChangeBlock(false, false);
  }
  CoClear();
}

Routine PuzzleCtrl::CoMoveBlock() {
  for (;;) {
    if (RemoveFinalSinkers()) co_await Seconds(0.2f);
    grid->SetMoveBlockPoint();
    grid->SetRemainMoveBlockPoint(&Object(), currentRate_, spawnIntervals_, *level_, missions);
    if (!grid->IsMovingBlock()) co_return;
    co_await Until([this] { return !grid->IsMovingBlock(); });
    grid->SetBlockState(level_->stage, isClearBlocker_);
  }
}

// Heroines that have reached a gate leave through it.
bool PuzzleCtrl::RemoveFinalSinkers() {
  const BlockList sinkers = grid->GetFinalSinker();
  for (const Ref<BlockHandler>& sinker : sinkers) {
    for (const Ref<LayerHandler>& hole : grid->GetSinkerHole(sinker)) hole->PlaySinkerHole();
    DestroyBlock(sinker, true, BlockColor::RANDOM);
  }
  return !sinkers.empty();
}
