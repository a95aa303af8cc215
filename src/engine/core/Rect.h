#pragma once

#include <array>
#include <cstdint>

#include "engine/core/Math.h"

namespace engine {

class SceneObject;

// The rectangle of a flat object. Its anchors are shares of the parent's rectangle; its pivot, a share of its own, is
// the point that the object's position names and round which it turns and grows. Every answer is current: a change of
// size reaches the children inside the call that makes it.
class Rect {
 public:
  explicit Rect(SceneObject& object) : object_(object) {}

  Vec2 AnchorMin() const { return anchorMin_; }
  Vec2 AnchorMax() const { return anchorMax_; }
  Vec2 Pivot() const { return pivot_; }
  // The anchors move. The anchored position stays, and so does how much larger than their span the rectangle is. Ends
  // an arrangement.
  void SetAnchors(Vec2 min, Vec2 max);
  void SetPivot(Vec2 pivot);

  // From the anchors' point, or from the place that a layout gave, to the pivot.
  Vec2 AnchoredPosition() const { return anchoredPosition_; }
  void SetAnchoredPosition(Vec2 position);

  Vec2 Size() const { return size_; }
  void SetSize(Vec2 size);
  void SetWidth(float width) { SetSize({width, size_.y}); }
  void SetHeight(float height) { SetSize({size_.x, height}); }

  // The lower left and upper right corner, from the anchors' corners.
  Vec2 OffsetMin() const { return anchoredPosition_ - pivot_ * sizeDelta_; }
  Vec2 OffsetMax() const { return anchoredPosition_ + (Vec2{1, 1} - pivot_) * sizeDelta_; }
  void SetOffsets(Vec2 min, Vec2 max);

  // In the object's own units, round its pivot.
  Box Area() const { return {-pivot_.x * size_.x, -pivot_.y * size_.y, size_.x, size_.y}; }
  // Lower left, upper left, upper right, lower right.
  std::array<Vec3, 4> WorldCorners() const;

  // A layout gives the size and the pivot's place in the parent's units; the anchored position counts from there.
  void Arrange(Vec2 place, Vec2 size);
  bool IsArranged() const { return arranged_; }

  // Grows whenever a rectangle gets another size, comes, goes or changes its parent: layouts then run again. Whoever
  // changes what a rectangle shows says so too.
  static std::uint32_t Changes() { return changes; }
  static void NoteChange() { ++changes; }

 private:
  friend class SceneObject;
  static inline std::uint32_t changes = 0;

  void Refresh();
  void RefreshChildren();
  Box Anchored() const;
  Vec2 Origin() const;

  SceneObject& object_;
  Vec2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f}, pivot_{0.5f, 0.5f};
  Vec2 anchoredPosition_, sizeDelta_, size_;
  Vec2 place_;
  bool arranged_ = false;
};

}  // namespace engine
