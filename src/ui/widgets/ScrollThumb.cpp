/*
 * Fades the thumb in while the list moves and out after a rest, and sizes and places it from the
 * list's normalized position.
 */
#include "ui/widgets/ScrollThumb.h"

#include <algorithm>

void ScrollThumb::Started() {
  view_ = Object().GetAround<engine::ScrollView>();
  // Noting the place now keeps the first tick from taking it for a move.
  shown_ = view_->NormalizedPosition();
  Object().alpha = 0;
}

void ScrollThumb::LateTick() {
  constexpr float coming = 0.2f, rest = 0.35f, going = 0.3f;
  const float seconds = World::Current().clock.UnscaledDelta();
  const Vec2 place = view_->NormalizedPosition();
  sinceMove_ = (place - shown_).Length() > 1e-5f ? 0 : sinceMove_ + seconds;
  shown_ = place;
  float& alpha = Object().alpha;
  if (sinceMove_ < rest)
    alpha = std::min(alpha + seconds / coming, 1.f);
  else
    alpha = std::max(alpha - seconds / going, 0.f);
  if (alpha > 0) Follow();
}

void ScrollThumb::Follow() {
  constexpr float shortest = 0.1f, margin = 8;
  const float window = view_->Object().GetRect().Size().y, content = view_->content->GetRect().Size().y;
  if (content <= window) {
    Object().alpha = 0;
    return;
  }
  const float room = window - 2 * margin, whole = room * std::max(window / content, shortest);
  // With a window of 1000, a content of 2000 and a position of 1.1, beyond is 0.1 and the thumb
  // keeps 80 percent of its length.
  const float beyond = std::max({-shown_.y, shown_.y - 1, 0.f}) * (content - window) / window;
  const float length = whole * std::max(1 - 2 * beyond, 0.3f);
  engine::Rect& rect = Object().GetRect();
  rect.SetHeight(length);
  // Position 1 lies at the upper end, 0 at the lower.
  rect.SetAnchoredPosition({rect.AnchoredPosition().x, (room - length) * (std::clamp(shown_.y, 0.f, 1.f) - 0.5f)});
}
