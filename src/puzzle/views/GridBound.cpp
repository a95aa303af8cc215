#include "puzzle/views/GridBound.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <optional>

#include "engine/core/Log.h"
#include "engine/draw/Mesh.h"
#include "engine/ui/Templates.h"
#include "foundation/Guard.h"
#include "puzzle/level/BoardEnums.h"
#include "puzzle/level/Coordinate.h"
#include "utilities/CellOutlines.h"

namespace {

using engine::Mesh;

// Where an outline turns, moved off the cells. The cells lie on the left of an outline, or on the right of a gap's.
std::vector<Vec2> BendsOf(const CellOutline& outline, float distance) {
  std::vector<Vec2> bends;
  for (std::size_t i = 0; i + 1 < outline.size(); ++i) {
    const Point here = outline[i];
    const Point in = here - outline[i == 0 ? outline.size() - 2 : i - 1], out = outline[i + 1] - here;
    if (in == out) continue;
    const Vec2 away{static_cast<float>(in.y + out.y), static_cast<float>(-in.x - out.x)};
    bends.push_back(Vec2{static_cast<float>(here.x) + 0.5f, static_cast<float>(here.y) + 0.5f} + away * distance);
  }
  return bends;
}

// A closed strip along the bends, each a quarter of a circle. The picture of the rail lies across it.
void AddRail(Mesh& mesh, const std::vector<Vec2>& bends, float width, float radius) {
  constexpr int steps = 8;
  const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
  for (std::size_t i = 0; i < bends.size(); ++i) {
    const Vec2 here = bends[i], before = bends[(i + bends.size() - 1) % bends.size()],
               after = bends[(i + 1) % bends.size()];
    const float reach = std::min({radius, (here - before).Length() / 2, (after - here).Length() / 2});
    const Vec2 in = (here - before) / (here - before).Length(), out = (after - here) / (after - here).Length();
    const Vec2 middle = here + (out - in) * reach;
    for (int step = 0; step <= steps; ++step) {
      const float turn = std::numbers::pi_v<float> / 2 * static_cast<float>(step) / steps;
      const Vec2 spoke = in * std::sin(turn) - out * std::cos(turn);
      const Vec2 place = middle + spoke * reach;
      // The spoke points away from the middle of the bend: to the right of the way in a left bend.
      const bool isLeft = in.x * out.y - in.y * out.x > 0;
      const Vec2 right = isLeft ? spoke : spoke * -1;
      mesh.vertices.push_back({place + right * (width / 2), {0.5f, 0}, {}});
      mesh.vertices.push_back({place - right * (width / 2), {0.5f, 1}, {}});
    }
  }
  const auto count = static_cast<std::uint32_t>(mesh.vertices.size()) - first;
  for (std::uint32_t i = 0; i < count; i += 2) {
    const std::uint32_t a = first + i, b = first + (i + 2) % count;
    mesh.triangles.insert(mesh.triangles.end(), {a, a + 1, b, b, a + 1, b + 1});
  }
}

void AddBox(Mesh& mesh, Vec2 low, Vec2 high) {
  const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
  for (const Vec2 corner : {low, Vec2{high.x, low.y}, high, Vec2{low.x, high.y}})
    mesh.vertices.push_back({corner, {}, {}});
  for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) mesh.triangles.push_back(first + corner);
}

// The ground reaches under the rail on each open side, and up to its middle in the bends inwards.
void AddGround(Mesh& mesh, const CellOutlines& cells, Point cell, float distance, float radius) {
  const float reach = distance / 2, thick = distance + 0.02f;
  const auto edge = [&](int x, int y) { return 0.5f + (cells.Holds({cell.x + x, cell.y + y}) ? 0 : reach); };
  const float x = static_cast<float>(cell.x), y = static_cast<float>(cell.y);
  const float left = x - edge(-1, 0), right = x + edge(1, 0), bottom = y - edge(0, -1), top = y + edge(0, 1);
  AddBox(mesh, {left, bottom}, {right, top});
  for (const int across : {-1, 1})
    for (const int along : {-1, 1}) {
      const auto holds = [&](int dx, int dy) { return cells.Holds({cell.x + dx, cell.y + dy}); };
      if (holds(across, along) || !holds(across, 0) || !holds(0, along)) continue;
      const Vec2 way{static_cast<float>(across), static_cast<float>(along)};
      const Vec2 corner = Vec2{x, y} + way * 0.5f;
      for (const Vec2 size : {Vec2{distance + radius, thick}, {thick, distance + radius}}) {
        const Vec2 middle = corner + way * size * 0.5f;
        AddBox(mesh, middle - size * 0.5f, middle + size * 0.5f);
      }
    }
}

// The largest rectangle of cells, once more and in one piece: a processor that draws then leaves out all that lies
// behind it.
void AddLargestBox(Mesh& mesh, const CellOutlines& cells) {
  int most = 0;
  Point low, high;
  for (int bottom = 0; bottom < cells.Height(); ++bottom) {
    std::vector<char> isFull(static_cast<std::size_t>(cells.Width()), true);  // each column, from the bottom up to here
    for (int top = bottom; top < cells.Height(); ++top)
      for (int x = 0, width = 0; x < cells.Width(); ++x) {
        char& column = isFull[static_cast<std::size_t>(x)];
        column = column && cells.Holds({x, top});
        width = column ? width + 1 : 0;
        const int count = width * (top - bottom + 1);
        if (count <= most) continue;
        most = count;
        low = {x - width + 1, bottom};
        high = {x, top};
      }
  }
  const auto middle = [](Point cell) { return Vec2{static_cast<float>(cell.x), static_cast<float>(cell.y)}; };
  AddBox(mesh, middle(low) - Vec2{0.5f, 0.5f}, middle(high) + Vec2{0.5f, 0.5f});
}

std::shared_ptr<const Mesh> Scaled(Mesh mesh, Vec2 scale) {
  for (auto& vertex : mesh.vertices) vertex.place = vertex.place * scale;
  return std::make_shared<const Mesh>(std::move(mesh));
}

Ref<engine::MeshView> MakeView(SceneObject& bound, const char* name, float depth, engine::Material material) {
  SceneObject& object = World::Current().Make(name, &bound);
  object.SetPosition({0, 0, depth});
  engine::MeshView& view = object.Add<engine::MeshView>();
  *view.material = material;
  return &view;
}

// Of the board that stands.
std::optional<CellOutlines>& Present() { return World::Current().Own<std::optional<CellOutlines>>(); }

constexpr float railDepth = -4.5f;  // before the blocks, behind the effects

}  // namespace

// The blocks lie between the two.
void GridBound::Created() {
  ground_ = MakeView(Object(), "Ground", 0.2f, {nullptr, Color::Hex(0x2A2152), {}});
  rail_ = MakeView(Object(), "Rail", railDepth, {engine::Sprites::Find("board_rail"), {}, {}});
}

// One a frame, before the first blast needs them.
Routine GridBound::CoPrepareTemplates() {
  for (const std::string& name : engine::Templates::Names("board")) {
    if (engine::Templates::IsReady(name)) continue;
    for (const std::string& fault : engine::Templates::Check(name)) engine::Log::Error(fault);
    co_await NextFrame();
  }
}

// The thing lies over one cell or between two. Where one of the two is no cell, it ends under the middle of the rail.
std::optional<engine::Box> GridBound::OpenPart(Vec3 place) {
  const std::optional<CellOutlines>& present = Present();
  if (!present) return {};
  constexpr float rim = 0.24f, reach = 4, rounding = 1e-3f;
  const float x = place.x / Coordinate::Now().sizeX + static_cast<float>(Coordinate::Now().width - 1) / 2 + rounding;
  const float y = place.y / Coordinate::Now().sizeY + static_cast<float>(Coordinate::Now().height - 1) / 2 + rounding;
  const Point cell{static_cast<int>(std::floor(x)), static_cast<int>(std::floor(y))};
  const float right = x - static_cast<float>(cell.x), up = y - static_cast<float>(cell.y);
  const bool isUpright = up > 2 * rounding, isBetween = isUpright || right > 2 * rounding;
  const bool isHere = present->Holds(cell);
  const bool isBeyond =
      isBetween ? present->Holds(isUpright ? Point{cell.x, cell.y + 1} : Point{cell.x + 1, cell.y}) : isHere;
  if (isHere && isBeyond) return {};
  if (!isHere && !isBeyond) return engine::Box{};
  const float edge = 0.5f - (isUpright ? up : right);
  const float from = isHere ? edge + rim - reach : edge - rim;
  return isUpright ? engine::Box{-reach / 2, from, reach, reach} : engine::Box{from, -reach / 2, reach, reach};
}

// Whatever moves on the board goes under the middle of the rail, which lies over the window's edge. A board that is
// larger than the screen reaches as far as that, behind the bars.
void GridBound::FitWindow(const std::vector<Point>& cells) {
  const auto window = Object().GetAround<engine::Crop>();
  if (!window) return;
  const auto [left, right] = std::ranges::minmax(cells, {}, &Point::x);
  const auto [low, high] = std::ranges::minmax(cells, {}, &Point::y);
  const auto shown = [this](int cells, MapMAX most) {
    return static_cast<float>(cells > +most ? 2 * cells : cells) + 2 * distance;
  };
  const Vec2 size{shown(right.x - left.x + 1, MapMAX::WIDTH), shown(high.y - low.y + 1, MapMAX::HEIGHT)};
  window->Object().GetRect().SetSize(size * blockScale);
  rail_->Object().SetParent(window->Object().Parent(), SceneObject::Keep::World);
}

void GridBound::LateTick() { rail_->Object().SetWorldPosition(Object().WorldPosition() + Vec3{0, 0, railDepth}); }

void GridBound::SetBlockPositions(const std::vector<Point>& cells) try {
  const CellOutlines& outlines = Present().emplace(cells);
  Mesh groundMesh, railMesh;
  for (const Point cell : cells) AddGround(groundMesh, outlines, cell, distance, radius);
  AddLargestBox(groundMesh, outlines);
  for (const CellOutline& group : outlines.groups) AddRail(railMesh, BendsOf(group, distance), width, radius);
  for (const CellOutline& gap : outlines.gaps) AddRail(railMesh, BendsOf(gap, -distance), width, radius);
  FitWindow(cells);
  ground_->mesh = Scaled(std::move(groundMesh), blockScale);
  rail_->mesh = Scaled(std::move(railMesh), blockScale);
}
FAILS_WITH()
