/*
 * Builds a ribbon mesh whose width varies from point to point, and sets copies of items at even
 * shares of a spline.
 */
#include "spare/pictures/Lines.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/ui/Templates.h"
#include "foundation/Guard.h"
#include "utilities/LineMesh.h"

void CustomLineRenderer::SetWidth(float first, float last) {
  // At least 1, so that a single point gets `first` and not 0 / 0. Three points from 2 to 6 get 2,
  // 4 and 6.
  const float steps = std::max(static_cast<float>(points.size()) - 1, 1.f);
  for (std::size_t i = 0; i < points.size(); ++i)
    points[i].width = first + (last - first) * static_cast<float>(i) / steps;
}

void CustomLineRenderer::LateTick() {
  if (points == builtPoints_ && scale == builtScale_) return;
  builtPoints_ = points;
  builtScale_ = scale;
  engine::Mesh ribbon;
  if (points.size() > 1) {
    std::vector<Vec2> path;
    for (const Point& point : points) path.push_back(point.position);
    ribbon = CreateLineMesh(path, 1, scale, false, false, LineOffset::Centered);
  }
  // The ribbon was made with width 1. This counts on two vertices for each point, in order, and
  // moves each to its point's own width.
  for (std::size_t i = 0; i < ribbon.vertices.size(); ++i) {
    const Point& point = points[i / 2];
    Vec2& corner = ribbon.vertices[i].place;
    corner = point.position + (corner - point.position) * point.width;
  }
  Get<engine::MeshView>()->mesh = std::make_shared<engine::Mesh>(std::move(ribbon));
}

// Copies are added to the children already there, so Clear must come first if they are to be
// replaced.
void SplineDecorator::Build() try {
  const int count = frequency * static_cast<int>(items.size());
  // A loop ends where it begins, so four copies stand at 0, 0.25, 0.5 and 0.75. On an open curve
  // the last one stands at the end: 0, 1/3, 2/3 and 1.
  const int steps = spline->IsLoop() ? count : std::max(count - 1, 1);
  for (int i = 0; i < count; ++i) {
    const SceneObject& item = *items[static_cast<std::size_t>(i) % items.size()];
    const float share = static_cast<float>(i) / static_cast<float>(steps);
    const Ref<SceneObject> copy = engine::Templates::Copy(item, &Object());
    copy->name = item.name + "_" + std::to_string(i);
    copy->SetWorldPosition(spline->GetPointByDistance(share) + offset);
    if (!lookForward) continue;
    const Vec3 way = spline->GetDirection(share);
    copy->SetAngle(std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
  }
}
FAILS_WITH()

void SplineDecorator::Clear() {
  while (!Object().Children().empty()) World::Current().DestroyNow(*Object().Children().back());
}
