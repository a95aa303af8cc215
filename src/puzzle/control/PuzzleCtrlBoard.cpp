// What changes the board: blocks that are made, hits, and all that falls after them.

#include "foundation/Guard.h"
#include "puzzle/control/BoardWindow.h"
#include "puzzle/control/ObstacleHits.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/control/Specials.h"
#include "puzzle/level/ZadiVarerConstant.h"
#include "puzzle/views/BlockAnimation.h"
#include "puzzle/views/BlockScore.h"
#include "puzzle/views/LayerHandler.h"
#include "puzzle/views/PuzzleProgress.h"

void PuzzleCtrl::AddScore(int points) {
  scoreInfo_.score += points;
  scoreProgress->SetProgress(scoreInfo_);
}

void PuzzleCtrl::Build(Point cell, const BlockInfo& info) {
  grid->CreateBlock(&Object(), cell, info, currentRate_, false, false);
}

void PuzzleCtrl::PlaceSpecial(const Ref<BlockHandler>& block, BlockItem kind) {
  block->info = BlockInfo(+BlockType::ITEM, +kind, 0, block->info.blockColor);
  Rebuild(block);
  block->BoosterAnimation();
}

// ---- a hit ----

void PuzzleCtrl::DestroyBlock(Ref<BlockHandler> destroyBlock, bool isAnimation, BlockColor rootColor) try {
  if (!destroyBlock) return;
  const BlockInfo before = destroyBlock->info;
  const Point cell = destroyBlock->point;
  PuzzleCtrlEventHandler::Current().onHit(before);

  bool reachesLayer = true;
  if (!grid->IsCaged(cell)) {
    const HitRule& rule = HitRule::Of(before);
    const Hit hit{*this, destroyBlock, rootColor};
    if (isAnimation) rule.show(hit);
    if (before.Is(BlockType::BLOCKER))
      PuzzleCtrlEventHandler::Current().onCrashBlocker(BlockBlocker(before.detailType));
    reachesLayer = rule.hit(hit);
  }
  if (destroyBlock) destroyBlock->status = BlockStatus::NONE;
  if (reachesLayer) DestroyLayer(cell, before);
}
FAILS_WITH()

// A bubble bursts with what is in it, but not with obstacles.
static bool BurstsBubble(const BlockInfo& info) {
  if (info.Is(BlockType::WATER) || info.Is(BlockType::EMPTYWATER)) return false;
  return !info.Is(BlockType::BLOCKER) || info.Is(BlockBlocker::CHAMELEON);
}

void PuzzleCtrl::DestroyLayer(Point cell, const BlockInfo& info) {
  const Ref<LayerHandler> layer = grid->Layers()[cell];
  if (!layer) return;
  LayerInfo& record = layer->info;
  if (!grid->IsCaged(cell) && !(record.layerType == LayerType::BUBBLE && BurstsBubble(info))) return;

  BlockAnimation::Crash(record, InFront(layer));
  if (record.layerLife >= 1) {
    --record.layerLife;
  } else {
    AddScore(BlockScore::GetLayerScore(record));
    goals.Count(record, layer->Object().WorldPosition());
    record.layerType = +LayerType::NONE;
  }
  grid->CreateLayer(cell, record, false);
}

// ---- falling ----

// Only one pass runs at a time; what is destroyed meanwhile it takes along.
Routine PuzzleCtrl::CoMove() {
  DestroyFinishedObstacles(*this);
  isMoveDue_ = true;
  if (!IsStable()) co_return;
  const Hold pass(passes_);
  while (std::exchange(isMoveDue_, false)) {
    co_await CoMoveBlock();
    if (!isWon_ && !goals.AreMet() && window->Follow(goals.Goals())) {
      const Hold taps(tapHolds_);
      co_await Seconds(ZadiVarerConstant::Instance().timing.mapMoveDuration);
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
    const bool anyHome = RemoveFinalSinkers();
    CoClear();  // the level is won now, though much may still fall
    if (anyHome) co_await Seconds(0.2f);
    grid->SetMoveBlockPoint();
    grid->SetRemainMoveBlockPoint(&Object(), currentRate_, spawnIntervals_, *level_, goals.Goals());
    if (!grid->IsMovingBlock()) co_return;
    co_await Until([this] { return !grid->IsMovingBlock(); });
    grid->SetBlockState(level_->stage, isWon_);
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

// What the window has left behind is plain from now on, so that it feeds the window with plain blocks.
void PuzzleCtrl::SetChangeOutBlock() {
  for (const Point cell : grid->Blocks().Cells()) {
    if (!window->HasLeft(cell)) continue;
    if (const Ref<BlockHandler> block = grid->Blocks()[cell]; block && !block->info.Is(BlockType::NORMAL))
      for (const Point part : grid->GetPiece(cell))  // a piece that is cut goes as a whole
        Build(part, BlockInfo(+BlockType::NORMAL, 0, 0, +BlockColor::RANDOM));
    if (const Ref<LayerHandler> layer = grid->Layers()[cell]; layer && layer->info.layerType != LayerType::NONE)
      grid->CreateLayer(cell, LayerInfo(), false);
  }
  grid->SetMarvane();  // a picture blanket may be cut
}
