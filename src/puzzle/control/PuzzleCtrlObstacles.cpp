// The obstacles' turn, and the water that rises and falls with what is destroyed in it.

#include <algorithm>

#include "engine/draw/Particles.h"
#include "engine/ui/Animator.h"
#include "foundation/Guard.h"
#include "foundation/ZDSoundHelper.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/control/Specials.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/level/MapStatus.h"
#include "puzzle/level/ZadiVarerConstant.h"
#include "puzzle/views/BlockAnimation.h"
#include "puzzle/views/LayerHandler.h"
#include "puzzle/views/PuzzleMission.h"

// ---- clouds ----

// A cloud grows unless the player destroyed one in this turn.
float PuzzleCtrl::SetCloud() {
  const PointList cells = cloudCount_ < 1 ? grid->GetCloudNeighbor() : PointList();
  if (cells.empty()) return 0;
  const int drawn = World::Current().random.Range(0, static_cast<int>(cells.size()));
  CoGrowCloud(cells[static_cast<std::size_t>(drawn)]);
  return ZadiVarerConstant::Instance().timing.cloudSetDuration;
}

Routine PuzzleCtrl::CoGrowCloud(Point cell) {
  const Ref<BlockHandler> before = grid->Blocks()[cell];
  const float depth = 0.0051f + 0.0002f * static_cast<float>(cell.y);
  BlockAnimation::CloudCreate(grid->Object().WorldPosition() + Coordinate::PuzzleToWorld(cell) + Vec3{0, 0, -depth},
                              grid->GetCloudDirection(cell));
  co_await Seconds(ZadiVarerConstant::Instance().timing.cloudSetDuration);

  // Something else may have come there meanwhile.
  const Ref<BlockHandler> now = grid->Blocks()[cell];
  if (now != before || (now && (!now->info.Is(BlockType::NORMAL) || !grid->IsExtantBlock(now)))) co_return;
  grid->CreateBlock(&Object(), cell, BlockInfo(+BlockType::BLOCKER, +BlockBlocker::CLOUD, 0, 0), currentRate_, false,
                    false);
  for (const Goal& goal : goals_)
    if (goal->missionInfo.missionType == MissionType::BLOCK) goal->IncreaseCloudMission();
}

// ---- blocks that change their colour ----

float PuzzleCtrl::ChangeColors(const BlockList& blocks, float outSeconds, float inSeconds) {
  if (blocks.empty()) return 0;
  CoChangeColors(blocks, outSeconds, inSeconds);
  return outSeconds + inSeconds;
}

// They darken, change, and shine again.
Routine PuzzleCtrl::CoChangeColors(BlockList blocks, float outSeconds, float inSeconds) {
  for (const Ref<BlockHandler>& block : blocks) {
    BlockAnimation::BroochCrash(InFront(block), false);
    block->ShadeTo(0.5f, outSeconds);
  }
  co_await Seconds(outSeconds);
  for (const Ref<BlockHandler>& block : blocks) {
    if (!grid->IsExtantBlock(block)) continue;
    if (block->info.Is(BlockBlocker::COLORPOT)) block->info.blockColor = block->GetColorPotColor();
    Rebuild(block);  // which draws a chameleon's new colour
    block->ShadeTo(1, inSeconds);
  }
}

// ---- dust ----

float PuzzleCtrl::ChangeDustLayer() {
  float seconds = 0;
  for (const Ref<LayerHandler>& dust : grid->GetDustLayers()) {
    const PointList targets = grid->GetValidDustManPoints();
    if (targets.empty()) continue;
    const int drawn = World::Current().random.Range(0, static_cast<int>(targets.size()));
    CoChangeDustAnimation(dust, grid->Layers()[targets[static_cast<std::size_t>(drawn)]]);
    seconds = 0.84f;
  }
  return seconds;
}

// The new cell is taken at once, so that no two dust men meet, and shows it when the dust arrives.
Routine PuzzleCtrl::CoChangeDustAnimation(Ref<LayerHandler> dust, Ref<LayerHandler> normalLayer) {
  dust->info.layerType = +LayerType::NONE;
  dust->DoDataExchange();
  normalLayer->info.layerType = +LayerType::DUSTMAN;
  BlockAnimation::DustChange(InFront(dust), InFront(normalLayer));
  co_await Seconds(ZadiVarerConstant::Instance().timing.dustChangeWaitingTime);
  if (normalLayer) normalLayer->DoDataExchange();
}

// ---- recovery ----

// What was left alone for a turn is shut again.
void PuzzleCtrl::Regrow(const BlockList& blocks) {
  for (const Ref<BlockHandler>& block : blocks) {
    if (block->info.blockLife == 1) continue;
    block->info.blockLife = 1;
    Rebuild(block);
  }
}

// ---- water ----

namespace {

// Where the surface lies when that row is the highest under water.
Vec3 SurfaceAbove(int row) { return Coordinate::PuzzleToWorld({Coordinate::width / 2, row}) + Vec3{0, 0.4f, -20}; }

}  // namespace

// Lets so many rows more rise, or fall. What the first column does, the whole row does.
void PuzzleCtrl::SetDirection(DirectionType direction, int count) try {
  const int top = Coordinate::height - 1;
  const auto wayOf = [this](int row) { return DirectionType(grid->Directions()[{0, row}].directionType); };
  int row = 0;
  if (direction == DirectionType::DOWN) {
    if (wayOf(0) == DirectionType::DOWN) return;
    for (row = top; row >= 0 && wayOf(row) != DirectionType::UP; --row)
      ;
    if (row < 0) row = top - 1;
  } else {
    if (wayOf(top) == DirectionType::UP) return;
    for (row = 0; row <= top && wayOf(row) != DirectionType::DOWN; ++row)
      ;
    if (row > top) row = 0;
  }
  const int step = direction == DirectionType::DOWN ? -1 : 1;
  for (; count > 0 && row >= 0 && row <= top; --count, row += step) {
    isChangeWater_ = true;
    for (int x = 0; x < Coordinate::width; ++x) grid->Directions()[{x, row}].directionType = +direction;
  }
  grid->SetOrderMoveAndSinkerHolePoints();
}
FAILS_WITH()

void PuzzleCtrl::SetWater(bool isStart) {
  if (isStart) {
    const bool hasWater = MapStatus::mapState == MapState::WATER;
    water->SetActive(hasWater);
    if (!hasWater) return;
    water->SetPosition(SurfaceAbove(-1));
  }
  CoSetWater(isStart);
}

// The surface moves above the highest row that rises; heroines below it swim.
Routine PuzzleCtrl::CoSetWater(bool isStart) {
  const CellGrid<DirectionInfo>& directions = grid->Directions();
  int row = -1;
  for (const Point cell : directions.Cells())
    if (directions[cell].directionType == DirectionType::UP) row = std::max(row, cell.y);

  World::Current().tweens.Kill(Ref<engine::Living>(water));
  waterAnimation->SetFlag("move", true);
  MoveTo(water, SurfaceAbove(row), 0.5f).OnComplete([animation = waterAnimation] {
    if (animation) animation->SetFlag("move", false);
  });
  co_await Seconds(0.3f);

  if (row >= 0)
    for (const Point cell : grid->Blocks().Cells())
      if (const Ref<BlockHandler> block = grid->Blocks()[cell]) block->SetWaterAnimation(cell.y <= row);
  if (!isStart && isChangeWater_) {
    ZDSoundHelper::Play("water2");
    waterParticle->Play();
  }
}
