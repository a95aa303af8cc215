#include "puzzle/control/WaterLevel.h"

#include <algorithm>

#include "engine/draw/Particles.h"
#include "engine/ui/Animator.h"
#include "foundation/ZDSoundHelper.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/level/MapStatus.h"
#include "puzzle/views/BlockHandler.h"

// Where the surface lies when that row is the highest under water.
static Vec3 SurfaceAbove(int row) {
  return Coordinate::PuzzleToWorld({Coordinate::Now().width / 2, row}) + Vec3{0, 0.4f, -20};
}

void WaterLevel::Begin(const Ref<BlockGrid>& grid) {
  grid_ = grid;
  BeginTurn();
  const bool hasWater = MapStatus::Current() == MapState::WATER;
  surface->SetActive(hasWater);
  if (!hasWater) return;
  surface->SetPosition(SurfaceAbove(-1));
  CoShow();
}

// It lies across the whole window, but as high as the board, which may scroll.
void WaterLevel::LateTick() {
  if (grid_) Object().SetPosition({0, grid_->Object().Position().y, 0});
}

void WaterLevel::Move(DirectionType way) {
  SetDirection(way);
  CoShow();
}

// The next row joins those that flow this way. What the first column does, the whole row does.
void WaterLevel::SetDirection(DirectionType way) {
  CellGrid<DirectionInfo>& directions = grid_->Directions();
  const bool isRise = way == DirectionType::UP;
  const int top = directions.Height() - 1;
  if (directions[{0, isRise ? top : 0}].directionType == way) return;

  const DirectionType opposite = isRise ? DirectionType::DOWN : DirectionType::UP;
  Point row{0, isRise ? 0 : top};
  while (directions.Contains(row) && directions[row].directionType != opposite) row.y += isRise ? 1 : -1;
  if (!directions.Contains(row)) row.y = isRise ? 0 : top - 1;
  for (; directions.Contains(row); ++row.x) {
    directions[row].directionType = +way;
    hasMoved_ = true;
  }
  grid_->SetOrderMoveAndSinkerHolePoints();
}

// The surface moves above the highest row that rises; heroines below it swim.
Routine WaterLevel::CoShow() {
  int row = -1;
  for (const Point cell : grid_->Directions().Cells())
    if (grid_->Directions()[cell].directionType == DirectionType::UP) row = std::max(row, cell.y);

  World::Current().tweens.Kill(Ref<engine::Living>(surface));
  waves->SetFlag("move", true);
  MoveTo(surface, SurfaceAbove(row), 0.5f).OnComplete([waves = waves] {
    if (waves) waves->SetFlag("move", false);
  });
  co_await Seconds(0.3f);

  if (row >= 0)
    for (const Point cell : grid_->Blocks().Cells())
      if (const Ref<BlockHandler> block = grid_->Blocks()[cell]) block->SetWaterAnimation(cell.y <= row);
  if (!hasMoved_) co_return;
  ZDSoundHelper::Play("water2");
  splash->Play();
}
