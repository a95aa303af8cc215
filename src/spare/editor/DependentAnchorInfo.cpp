/*
 * Sizes the target from a page's sides, one anchor at a time.
 */
#include "spare/editor/DependentAnchorInfo.h"

void DependentAnchorInfo::Apply(Vec2 size) const {
  engine::Rect& rect = target->GetRect();
  for (const auto& [axis, method, value] : anchors) {
    const bool isWidth = axis == DependentAnchor::Axis::X;
    const float side = isWidth ? size.x : size.y;
    // Starts from the page each time, so an axis's last anchor decides.
    const float length = method == DependentAnchor::Method::PLUS ? side + value : side * value;
    isWidth ? rect.SetWidth(length) : rect.SetHeight(length);
  }
}
