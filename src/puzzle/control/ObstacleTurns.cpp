#include "puzzle/control/ObstacleTurns.h"

#include <algorithm>

#include "foundation/Guard.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/control/Specials.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/level/ZadiVarerConstant.h"
#include "puzzle/views/BlockAnimation.h"
#include "puzzle/views/LayerHandler.h"

// A new kind of obstacle that moves is a function that gives the seconds it takes, and a row in the table at the end.

namespace {

const ZadiVarerConstant::Timing& Timing() { return ZadiVarerConstant::Instance().timing; }

// ---- clouds ----

Routine CoGrowCloud(PuzzleCtrl& ctrl, Point cell) {
  const Ref<BlockGrid> grid = ctrl.grid;
  const Ref<BlockHandler> before = grid->Blocks()[cell];
  const float depth = 0.0051f + 0.0002f * static_cast<float>(cell.y);
  BlockAnimation::CloudCreate(grid->Object().WorldPosition() + Coordinate::PuzzleToWorld(cell) + Vec3{0, 0, -depth},
                              grid->GetCloudDirection(cell));
  co_await Seconds(Timing().cloudSetDuration);

  // Something else may have come there meanwhile.
  const Ref<BlockHandler> now = grid->Blocks()[cell];
  if (now != before || (now && (!now->info.Is(BlockType::NORMAL) || !grid->IsExtantBlock(now)))) co_return;
  ctrl.Build(cell, BlockInfo(+BlockType::BLOCKER, +BlockBlocker::CLOUD, 0, 0));
  ctrl.goals.AddCloud();
}

// One grows unless the player destroyed one in this turn.
float GrowCloud(PuzzleCtrl& ctrl) {
  const PointList cells = ctrl.cloudCount < 1 ? ctrl.grid->GetCloudNeighbor() : PointList();
  if (cells.empty()) return 0;
  CoGrowCloud(ctrl, Draw(cells));
  return Timing().cloudSetDuration;
}

// ---- blocks that change their colour ----

// They darken, change, and shine again.
Routine CoChangeColors(PuzzleCtrl& ctrl, BlockList blocks, float outSeconds, float inSeconds) {
  for (const Ref<BlockHandler>& block : blocks) {
    BlockAnimation::BroochCrash(InFront(block), false);
    block->ShadeTo(0.5f, outSeconds);
  }
  co_await Seconds(outSeconds);
  for (const Ref<BlockHandler>& block : blocks) {
    if (!ctrl.grid->IsExtantBlock(block)) continue;
    if (block->info.Is(BlockBlocker::COLORPOT)) block->info.blockColor = block->GetColorPotColor();
    ctrl.Rebuild(block);  // which draws a chameleon's new colour
    block->ShadeTo(1, inSeconds);
  }
}

float ChangeColors(PuzzleCtrl& ctrl, const BlockList& blocks, float outSeconds, float inSeconds) {
  if (blocks.empty()) return 0;
  CoChangeColors(ctrl, blocks, outSeconds, inSeconds);
  return outSeconds + inSeconds;
}

float ChangeChameleons(PuzzleCtrl& ctrl) {
  return ChangeColors(ctrl, ctrl.grid->GetChameleon(), Timing().chameleonWSetDuration1,
                      Timing().chameleonWSetDuration2);
}
float ChangeColorPots(PuzzleCtrl& ctrl) {
  return ChangeColors(ctrl, ctrl.grid->GetColorPot(), Timing().colorPotSetDuration1, Timing().colorPotSetDuration2);
}

// ---- traps, dust men, strawberries ----

float ChangeTraps(PuzzleCtrl& ctrl) { return ctrl.grid->ChangeTrapLayer().empty() ? 0 : 0.167f; }

// The new cell is taken at once, so that no two dust men meet, and shows it when the dust arrives.
Routine CoMoveDust(PuzzleCtrl&, Ref<LayerHandler> dust, Ref<LayerHandler> target) {
  dust->info.layerType = +LayerType::NONE;
  dust->DoDataExchange();
  target->info.layerType = +LayerType::DUSTMAN;
  BlockAnimation::DustChange(InFront(dust), InFront(target));
  co_await Seconds(Timing().dustChangeWaitingTime);
  if (target) target->DoDataExchange();
}

float MoveDust(PuzzleCtrl& ctrl) {
  float seconds = 0;
  for (const Ref<LayerHandler>& dust : ctrl.grid->GetDustLayers()) {
    const PointList targets = ctrl.grid->GetValidDustManPoints();
    if (targets.empty()) continue;
    CoMoveDust(ctrl, dust, ctrl.grid->Layers()[Draw(targets)]);
    seconds = 0.84f;
  }
  return seconds;
}

float TurnStrawberries(PuzzleCtrl& ctrl) { return ctrl.grid->ChangeMirror().empty() ? 0 : 0.333f; }

// ---- recovery ----

// What was left alone for a turn is shut again.
float Regrow(PuzzleCtrl& ctrl, const BlockList& blocks) {
  for (const Ref<BlockHandler>& block : blocks) {
    if (block->info.blockLife == 1) continue;
    if (block->info.Is(BlockBlocker::CRYSTAL)) BlockAnimation::BroochCrash(InFront(block), false);
    block->info.blockLife = 1;
    ctrl.Rebuild(block);
  }
  return 0;
}

float RegrowFlytraps(PuzzleCtrl& ctrl) { return Regrow(ctrl, ctrl.grid->GetNotChangeFlytrap()); }
float RegrowCrystals(PuzzleCtrl& ctrl) { return Regrow(ctrl, ctrl.grid->GetNotChangeCrystal()); }

// ---- the table ----

constexpr float (*turns[])(PuzzleCtrl& ctrl) = {
    GrowCloud, ChangeChameleons, ChangeColorPots, ChangeTraps,
    MoveDust,  TurnStrawberries, RegrowFlytraps,  RegrowCrystals,
};

}  // namespace

float MoveObstacles(PuzzleCtrl& ctrl) try {
  float longest = 0;
  for (const auto turn : turns) longest = std::max(longest, turn(ctrl));
  return longest;
}
FAILS_WITH(0)
