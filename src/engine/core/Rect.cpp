/*
 * Turns anchors, pivot, size and anchored position into an object's size and position. Setters
 * store their values, then Refresh works out both and passes a changed size down to the children's
 * rectangles. While arranged, the size and the origin come from the layout instead of the anchors.
 */
#include "engine/core/Rect.h"

#include "engine/core/Scene.h"

namespace engine {

// The part of the parent that the anchors span, in the parent's units.
Box Rect::Anchored() const {
  const SceneObject* parent = object_.parent_;
  if (!parent || !parent->rect_) return {};
  const Box area = parent->rect_->Area();
  const Vec2 span = anchorMax_ - anchorMin_;
  return {area.x + anchorMin_.x * area.width, area.y + anchorMin_.y * area.height, span.x * area.width,
          span.y * area.height};
}

// Where the pivot stands at an anchored position of 0.
Vec2 Rect::Origin() const {
  if (arranged_) return place_;
  const Box anchored = Anchored();
  return {anchored.x + anchored.width * pivot_.x, anchored.y + anchored.height * pivot_.y};
}

void Rect::Refresh() {
  const Vec2 before = size_;
  if (!arranged_) {
    const Box anchored = Anchored();
    size_ = Vec2{anchored.width, anchored.height} + sizeDelta_;
  }
  const Vec2 place = Origin() + anchoredPosition_;
  object_.position_.x = place.x;
  object_.position_.y = place.y;
  if (before == size_) return;
  NoteChange();
  RefreshChildren();
}

void Rect::RefreshChildren() {
  for (SceneObject* child : object_.children_)
    if (child->rect_) child->rect_->Refresh();
}

void Rect::SetAnchors(Vec2 min, Vec2 max) {
  arranged_ = false;
  anchorMin_ = min;
  anchorMax_ = max;
  Refresh();
}

void Rect::SetPivot(Vec2 pivot) {
  if (pivot == pivot_) return;
  pivot_ = pivot;
  Refresh();
  // Area() starts at minus pivot times size, so the children shift although the size stays and
  // Refresh returns before it reaches them.
  RefreshChildren();
}

void Rect::SetAnchoredPosition(Vec2 position) {
  anchoredPosition_ = position;
  Refresh();
}

void Rect::SetSize(Vec2 size) {
  const Box anchored = Anchored();
  sizeDelta_ = size - Vec2{anchored.width, anchored.height};
  // Refresh leaves the size of an arranged rectangle alone, so a new one is set and passed on
  // here.
  if (arranged_ && size_ != size) {
    size_ = size;
    NoteChange();
    RefreshChildren();
  }
  Refresh();
}

void Rect::SetOffsets(Vec2 min, Vec2 max) {
  sizeDelta_ = max - min;
  // With min (10, 10), max (-10, -10) and pivot 0.5, sizeDelta_ is (-20, -20) and the anchored
  // position (0, 0).
  anchoredPosition_ = min + pivot_ * sizeDelta_;
  Refresh();
}

std::array<Vec3, 4> Rect::WorldCorners() const {
  const Placement world = object_.WorldPlacement();
  const Box area = Area();
  const float right = area.x + area.width, top = area.y + area.height;
  return {world.Apply({area.x, area.y, 0}), world.Apply({area.x, top, 0}), world.Apply({right, top, 0}),
          world.Apply({right, area.y, 0})};
}

void Rect::Arrange(Vec2 place, Vec2 size) {
  const bool resized = size != size_;
  arranged_ = true;
  place_ = place;
  size_ = size;
  Refresh();
  // size_ is already set when Refresh compares, so it sees no change: the children are refreshed
  // here, and Changes() does not grow.
  if (resized) RefreshChildren();
}

}  // namespace engine
