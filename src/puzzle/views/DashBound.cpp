#include "puzzle/views/DashBound.h"

#include <cmath>

#include "engine/draw/Mesh.h"
#include "foundation/Guard.h"
#include "puzzle/level/Coordinate.h"
#include "utilities/ZDTool.h"

static constexpr float dashesPerUnit = 3;

void DashBound::SetBlockPositions(const std::vector<Point>& cells) try {
  const Vec2 cell{Coordinate::sizeX, Coordinate::sizeY};
  Show(ZDCommon::ZDTool::CreateBoundMeshFromBlocks(cells, cell, round * cell.x * 0.01f, lineWidth * cell.x * 0.01f,
                                                   dashesPerUnit, LineOffset::Centered, LineOffset::Centered));
}
FAILS_WITH()

void DashBound::SetRect(engine::Box rectangle) try {
  Show(CreateBoundMeshFromRect(rectangle, lineWidth * 0.01f, rectangle.width * round * 0.01f, dashesPerUnit,
                               LineOffset::Centered));
}
FAILS_WITH()

void DashBound::Show(engine::Mesh mesh) { line->mesh = std::make_shared<const engine::Mesh>(std::move(mesh)); }

Routine DashBound::AnimateTex() {
  while (IsEnabled()) {
    line->material->offset.x = static_cast<float>(-std::fmod(World::Current().clock.GameSeconds(), 1.0));
    co_await NextFrame();
  }
}
