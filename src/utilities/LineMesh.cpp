/*
 * Builds a flat strip of triangles along a path, two vertices to a point, and rounds the corners
 * of a path beforehand where wanted. CreateBoundMeshFromRect joins both steps: it lays a path
 * round a box, lets MakeRound cut its corners and passes the result to CreateLineMesh.
 */
#include "utilities/LineMesh.h"

#include <cmath>

#include "foundation/Debugger.h"

// Points that nearly coincide give a zero vector instead of a division by almost nothing.
static Vec2 Normalized(Vec2 v) {
  const float length = v.Length();
  return length <= 1e-5f ? Vec2{} : v / length;
}

// To the left of a way.
static Vec2 Normal(Vec2 from, Vec2 to) { return Normalized({from.y - to.y, to.x - from.x}); }

engine::Mesh CreateLineMesh(const std::vector<Vec2>& path, float lineWidth, float uvScale, bool flipY, bool closed,
                            LineOffset offset) {
  const std::size_t count = path.size();
  Debugger::Assert(count > 1, "ZDTool.CreateLineMesh pos lenth fail : " + std::to_string(count));
  if (count < 2) return {};

  std::vector<float> way(count);
  for (std::size_t i = 1; i < count; ++i) way[i] = way[i - 1] + (path[i] - path[i - 1]).Length();
  // The length is rounded before it is scaled: 9.6 with a uvScale of 0.5 gives 10 * 0.5 = 5
  // repeats.
  const float repeats = std::trunc(way.back() + 0.5f) * uvScale;

  engine::Mesh mesh;
  const float left = offset == LineOffset::Centered ? 0.5f : offset == LineOffset::Outer ? 1 : 0;
  Vec2 last = closed ? Normal(path[count - 2], path[count - 1]) : Vec2{};
  for (std::size_t i = 0; i < count; ++i) {
    const Vec2 next = i + 1 < count ? Normal(path[i], path[i + 1]) : Vec2{};
    // Points across the mean direction of the ways before and after. Where the path turns straight
    // back, the two cancel out and both vertices fall on the point.
    const Vec2 across = Normalized(last + next) * lineWidth;
    const float u = way.back() > 0 ? repeats * way[i] / way.back() : 0;
    mesh.vertices.push_back({path[i] - across * (1 - left), {u, flipY ? 0.0f : 1.0f}, {}});
    mesh.vertices.push_back({path[i] + across * left, {u, flipY ? 1.0f : 0.0f}, {}});
    last = next;
  }
  // Even vertices lie on the right and odd ones on the left. Three points give six vertices, two
  // quads and twelve indices.
  for (std::uint32_t i = 0; i + 2 < 2 * count; i += 2)
    mesh.triangles.insert(mesh.triangles.end(), {i, i + 3, i + 2, i, i + 1, i + 3});
  return mesh;
}

std::vector<Vec2> MakeRound(const std::vector<Vec2>& path, float radius) {
  const std::size_t count = path.size();
  std::vector<Vec2> round;
  for (std::size_t i = 0; i < count; ++i) {
    const Vec2 here = path[i];
    const Vec2 back = Normalized(path.at(i == 0 ? count - 2 : i - 1) - here);
    const Vec2 on = Normalized(path.at(i == 0 || i + 1 == count ? 1 : i + 1) - here);
    // The product of two unit vectors is the cosine of their angle, so corners within about 6
    // degrees of a right one are cut. A corner at (0, 0) with radius 10 becomes (10, 0), (3, 3)
    // and (0, 10); a true arc would pass near (2.93, 2.93).
    if (std::abs(back.x * on.x + back.y * on.y) < 0.1f)
      round.insert(round.end(), {here + back * radius, here + (back + on) * (radius * 0.3f), here + on * radius});
    else
      round.push_back(here);
  }
  return round;
}

engine::Mesh CreateBoundMeshFromRect(engine::Box r, float lineWidth, float radius, float uvScale, LineOffset offset) {
  // Runs up the left side first, so the box lies to the right of the path and Inner means inside
  // it.
  const std::vector<Vec2> path{
      {r.x, r.y}, {r.x, r.y + r.height}, {r.x + r.width, r.y + r.height}, {r.x + r.width, r.y}, {r.x, r.y}};
  return CreateLineMesh(MakeRound(path, radius), lineWidth, uvScale, false, true, offset);
}
