/*
 * Builds a textured rectangle and a disc or ring, and hands each mesh to the MeshView on the same
 * object. A changed field shows only after BuildMesh, which the colour setters call themselves.
 */
#include "spare/pictures/PlaneMeshes.h"

#include <algorithm>
#include <cmath>
#include <numbers>

static void Show(const Component& shape, engine::Mesh mesh) {
  shape.Get<engine::MeshView>()->mesh = std::make_shared<engine::Mesh>(std::move(mesh));
}

void PlaneMeshObject::SetColor(Color color) {
  // Only entries that exist are filled; unless there are four, BuildMesh ignores them and uses
  // Color().
  std::ranges::fill(colors, color);
  BuildMesh();
}

void PlaneMeshObject::BuildMesh() {
  engine::Mesh mesh{.vertices = {}, .triangles = {0, 1, 3, 0, 3, 2}};
  // The triangles above and the entries of `colors` both rely on this order of corners.
  for (const Vec2 corner : {Vec2{0, 0}, Vec2{0, 1}, Vec2{1, 0}, Vec2{1, 1}}) {
    const Vec2 place{region.x + region.width * corner.x, region.y + region.height * corner.y};
    const Vec2 texture{uv.x + uv.width * corner.x, 1 - uv.y - uv.height * corner.y};
    const Color color = colors.size() == 4 ? colors[mesh.vertices.size()] : Color();
    mesh.vertices.push_back({place * scale, texture, color});
  }
  Show(*this, std::move(mesh));
}

void PlaneRoundSpotObject::SetColors(Color inner, Color outer) {
  innerColor = inner;
  outerColor = outer;
  BuildMesh();
}

void PlaneRoundSpotObject::BuildMesh() {
  engine::Mesh mesh;
  const bool isRing = innerRadius > 0;
  const auto count = static_cast<std::uint32_t>(std::max(divideCount, 0)), middle = count;
  for (std::uint32_t i = 0; i < count; ++i) {
    // The half step puts corners on both sides of the top: with four divisions they lie at 45,
    // 135, 225 and 315 degrees, which gives level sides.
    const float angle = (static_cast<float>(i) + 0.5f) * 2 * std::numbers::pi_v<float> / static_cast<float>(count);
    const Vec2 way{std::sin(angle), std::cos(angle)};
    if (isRing) mesh.vertices.push_back({way * innerRadius, {}, innerColor});
    mesh.vertices.push_back({way * outerRadius, {}, outerColor});
    // The last piece joins up with the first.
    const std::uint32_t next = (i + 1) % count;
    if (isRing)
      mesh.triangles.insert(mesh.triangles.end(), {2 * i, 2 * i + 1, 2 * next + 1, 2 * i, 2 * next + 1, 2 * next});
    else
      mesh.triangles.insert(mesh.triangles.end(), {middle, i, next});
  }
  // The centre is added after the `count` vertices of the rim, so its index is `middle`.
  if (!isRing) mesh.vertices.push_back({{}, {}, innerColor});
  Show(*this, std::move(mesh));
}
