#include "spare/pictures/Lines.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/ui/Templates.h"
#include "foundation/Guard.h"
#include "utilities/LineMesh.h"

void CustomLineRenderer::SetVertexCount(int count) {
  constexpr int most = 32767;
  points_.resize(static_cast<std::size_t>(std::clamp(count, 0, most)));
  isDirty_ = true;
}

CustomLineRenderer::Point* CustomLineRenderer::At(int index) {
  isDirty_ = true;
  const auto place = static_cast<std::size_t>(index);
  return place < points_.size() ? &points_[place] : nullptr;
}

void CustomLineRenderer::SetPosition(int index, Vec2 position) {
  if (Point* point = At(index)) point->position = position;
}
void CustomLineRenderer::SetWidth(int index, float width) {
  if (Point* point = At(index)) point->width = width;
}
void CustomLineRenderer::SetWidths(float first, float last) {
  const float steps = std::max(static_cast<float>(points_.size()) - 1, 1.f);
  for (std::size_t i = 0; i < points_.size(); ++i)
    points_[i].width = first + (last - first) * static_cast<float>(i) / steps;
  isDirty_ = true;
}
void CustomLineRenderer::SetScale(float scale) {
  scale_ = scale;
  isDirty_ = true;
}

void CustomLineRenderer::LateTick() {
  if (!std::exchange(isDirty_, false)) return;
  engine::Mesh ribbon;
  if (points_.size() > 1) {
    std::vector<Vec2> path;
    for (const Point& point : points_) path.push_back(point.position);
    ribbon = CreateLineMesh(path, 1, scale_, false, false, LineOffset::Centered);
  }
  for (std::size_t i = 0; i < ribbon.vertices.size(); ++i) {
    const Point& point = points_[i / 2];
    Vec2& corner = ribbon.vertices[i].place;
    corner = point.position + (corner - point.position) * point.width;
  }
  Get<engine::MeshView>()->mesh = std::make_shared<engine::Mesh>(std::move(ribbon));
}

void SplineDecorator::Build() try {
  const int count = frequency * static_cast<int>(items.size());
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
