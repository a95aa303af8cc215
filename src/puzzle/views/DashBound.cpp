/*
 * Created adds the mesh view that all else here works on, so it must come first. The two setters
 * replace its mesh, while AnimateTex moves only the picture on it.
 */
#include "puzzle/views/DashBound.h"

#include <cmath>

#include "engine/draw/Mesh.h"
#include "foundation/Guard.h"
#include "puzzle/level/Coordinate.h"
#include "utilities/ZDTool.h"

static constexpr float dashesPerUnit = 3;

static std::shared_ptr<const engine::Mesh> Shared(engine::Mesh mesh) {
  return std::make_shared<const engine::Mesh>(std::move(mesh));
}

void DashBound::Created() {
  line_ = &Object().Add<engine::MeshView>();
  line_->material->sprite = engine::Sprites::Find("dash");
}

void DashBound::SetBlockPositions(const std::vector<Point>& cells) try {
  const Vec2 cell{Coordinate::Now().sizeX, Coordinate::Now().sizeY};
  // A hundredth of the cell's width: the default 7 and 15 become 0.07 and 0.15 of a cell.
  const float unit = cell.x * 0.01f;
  line_->mesh = Shared(ZDCommon::ZDTool::CreateBoundMeshFromBlocks(
      cells, cell, round * unit, lineWidth * unit, dashesPerUnit, LineOffset::Centered, LineOffset::Centered));
}
FAILS_WITH()

void DashBound::SetRect(engine::Box rectangle) try {
  // The line keeps its width whatever the rectangle, but the rounding grows with it: a width of 4
  // gives 0.28.
  line_->mesh = Shared(CreateBoundMeshFromRect(rectangle, lineWidth * 0.01f, rectangle.width * round * 0.01f,
                                               dashesPerUnit, LineOffset::Centered));
}
FAILS_WITH()

Routine DashBound::AnimateTex() {
  while (IsEnabled()) {
    // The offset runs from 0 toward -1 once a second and stays small however long the game runs.
    line_->material->offset.x = static_cast<float>(-std::fmod(World::Current().clock.GameSeconds(), 1.0));
    co_await NextFrame();
  }
}
