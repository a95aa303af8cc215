#include "utilities/LineMesh.h"

#include "foundation/Debugger.h"

static Vec3 Normalized(Vec3 v) {
  const float length = v.Length();
  return length <= 1e-5f ? Vec3{} : v / length;
}

// To the left of a way.
static Vec3 Normal(Vec3 from, Vec3 to) { return Normalized({from.y - to.y, to.x - from.x, 0}); }

LineMesh::LineMesh(const std::vector<Vec3>& path, float width, float uvScale, bool flipY, bool closed,
                   LineOffset offset) {
  const int count = static_cast<int>(path.size());
  Debugger::Assert(count > 1, "ZDTool.CreateLineMesh pos lenth fail : " + std::to_string(count));
  if (count < 2) return;

  std::vector<float> way(path.size());
  for (int i = 1; i < count; ++i) way[i] = way[i - 1] + (path[i] - path[i - 1]).Length();
  const float repeats = std::trunc(way.back() + 0.5f) * uvScale;

  const float left = offset == LineOffset::Centered ? 0.5f : offset == LineOffset::Outer ? 1 : 0;
  Vec3 last = closed ? Normal(path[count - 2], path[count - 1]) : Vec3{};
  for (int i = 0; i < count; ++i) {
    const Vec3 next = i + 1 < count ? Normal(path[i], path[i + 1]) : Vec3{};
    const Vec3 across = Normalized(last + next) * width;
    vertices.push_back(path[i] - across * (1 - left));
    vertices.push_back(path[i] + across * left);
    const float u = way.back() > 0 ? repeats * way[i] / way.back() : 0;
    uvs.push_back({u, flipY ? 1.0f : 0.0f});
    uvs.push_back({u, flipY ? 0.0f : 1.0f});
    if (i + 1 < count) triangles.insert(triangles.end(), {2 * i, 2 * i + 3, 2 * i + 2, 2 * i, 2 * i + 1, 2 * i + 3});
    last = next;
  }
}

void LineMesh::Append(const LineMesh& other) {
  const int first = static_cast<int>(vertices.size());
  vertices.insert(vertices.end(), other.vertices.begin(), other.vertices.end());
  uvs.insert(uvs.end(), other.uvs.begin(), other.uvs.end());
  for (int index : other.triangles) triangles.push_back(first + index);
}

std::vector<Vec3> MakeRound(const std::vector<Vec3>& path, float radius) {
  const std::size_t count = path.size();
  std::vector<Vec3> round;
  for (std::size_t i = 0; i < count; ++i) {
    const Vec3 here = path[i];
    const Vec3 back = Normalized(path.at(i == 0 ? count - 2 : i - 1) - here);
    const Vec3 on = Normalized(path.at(i == 0 || i + 1 == count ? 1 : i + 1) - here);
    const float cosine = back.x * on.x + back.y * on.y + back.z * on.z;
    if (std::abs(cosine) < 0.1f)
      round.insert(round.end(), {here + back * radius, here + (back + on) * (radius * 0.3f), here + on * radius});
    else
      round.push_back(here);
  }
  return round;
}

LineMesh CreateBoundMeshFromRect(engine::Box r, float lineWidth, float radius, float uvScale, LineOffset offset) {
  const std::vector<Vec3> path{
      {r.x, r.y}, {r.x, r.y + r.height}, {r.x + r.width, r.y + r.height}, {r.x + r.width, r.y}, {r.x, r.y}};
  return {MakeRound(path, radius), lineWidth, uvScale, false, true, offset};
}
