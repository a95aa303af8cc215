/*
 * Slides content under a view by finger, wheel and leftover speed, and closes the gap when it
 * leaves one at an edge. The drag handlers place the content directly, while OnWheel only books a
 * distance in wheelWay_; LateTick spends that distance or the speed through Glide as long as no
 * finger drags. Measure and WayBack tell them where the ends are. LateTick also learns the speed
 * from a drag and raises moved when the measured boxes differ from those last told.
 */
#include "engine/controls/ScrollView.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/World.h"
#include "engine/draw/Canvas.h"

namespace engine {

namespace {

constexpr float standstill = 1;  // units per second
constexpr float noGap = 0.01f;   // units
constexpr float pullResistance = 0.55f;
constexpr float dragFollowing = 10;  // how fast the speed follows the finger's
constexpr float wheelStep = 120, wheelFollowing = 18;

// The further it is pulled past the end, the less it gives.
float Resisted(float pull, float viewSize) {
  // A view without size would divide by zero. In a view of 100, a pull of 100 gives 100 * (1 - 1 /
  // 1.55), about 35.
  if (viewSize <= 0) return 0;
  return (1 - 1 / (std::abs(pull) * pullResistance / viewSize + 1)) * viewSize * (pull < 0 ? -1.0f : 1.0f);
}

// Comes to rest at the target without swinging over, in about `seconds`.
float SwingTo(float from, float target, float& velocity, float seconds, float step) {
  const float omega = 2 / std::max(seconds, 0.0001f);
  const float x = omega * step;
  const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  const float change = from - target;
  const float slowed = (velocity + omega * change) * step;
  velocity = (velocity - omega * slowed) * decay;
  const float place = target + (change + slowed) * decay;
  // Once the place reaches or passes the target, the move ends there and the speed is dropped, so
  // no swing to the other side follows.
  if ((target > from) != (place > target)) return place;
  velocity = 0;
  return target;
}

float WayBackOnAxis(float content, float contentSize, float pivot, float view, float viewSize) {
  // Smaller content counts as a box of the view's size. With 60 in a view of 100 and a pivot of 1,
  // that box starts 40 below the content, which therefore rests against the view's upper end.
  if (contentSize < viewSize) {
    content -= (viewSize - contentSize) * pivot;
    contentSize = viewSize;
  }
  // Content of 300 in a view from 0 to 100: at 20 it has to go by -20, at -250 it ends at 50 and
  // has to go by 50, at -150 it covers the view and gives 0.
  if (content > view) return view - content;
  return std::max(0.0f, view + viewSize - content - contentSize);
}

bool IsGap(float wayBack) { return std::abs(wayBack) > noGap; }

}  // namespace

ScrollView::Boxes ScrollView::Measure() const {
  const SceneObject& view = View();
  const Placement toWorld = view.WorldPlacement();
  Vec2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};
  for (const Vec3 corner : content->GetRect().WorldCorners()) {
    const Vec3 place = toWorld.Undo(corner);
    low = {std::min(low.x, place.x), std::min(low.y, place.y)};
    high = {std::max(high.x, place.x), std::max(high.y, place.y)};
  }
  return {{low.x, low.y, high.x - low.x, high.y - low.y}, view.GetRect().Area()};
}

Vec2 ScrollView::WayBack(const Boxes& boxes, Vec2 move) const {
  const Vec2 pivot = content->GetRect().Pivot();
  const auto& [inner, outer] = boxes;
  return {horizontal ? WayBackOnAxis(inner.x + move.x, inner.width, pivot.x, outer.x, outer.width) : 0,
          vertical ? WayBackOnAxis(inner.y + move.y, inner.height, pivot.y, outer.y, outer.height) : 0};
}

void ScrollView::SetPlace(Vec2 place) {
  Rect& rect = content->GetRect();
  const Vec2 now = rect.AnchoredPosition();
  rect.SetAnchoredPosition({horizontal ? place.x : now.x, vertical ? place.y : now.y});
}

void ScrollView::Shift(Vec2 by) {
  SetPlace(content->GetRect().AnchoredPosition() + by);
  // The grip moves along, or the next OnDrag would undo the shift; so does the last place, or
  // LateTick would take the shift for speed.
  gripPlace_ = gripPlace_ + by;
  lastPlace_ = lastPlace_ + by;
}

Vec2 ScrollView::NormalizedPosition() const {
  const auto [inner, outer] = Measure();
  const auto share = [](float content, float contentSize, float view, float viewSize) {
    if (contentSize <= viewSize) return view > content ? 1.0f : 0.0f;
    return (view - content) / (contentSize - viewSize);
  };
  return {share(inner.x, inner.width, outer.x, outer.width), share(inner.y, inner.height, outer.y, outer.height)};
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
  const auto [inner, outer] = Measure();
  const Vec2 hidden{inner.width - outer.width, inner.height - outer.height};
  const Vec2 corner = Vec2{outer.x, outer.y} - position * hidden;
  // Only the difference between the two corners is applied, for the anchored position has its own
  // origin. Values outside 0 to 1 are not clamped here.
  SetPlace(content->GetRect().AnchoredPosition() + corner - Vec2{inner.x, inner.y});
}

void ScrollView::Enabled() {
  if (content) lastPlace_ = content->GetRect().AnchoredPosition();
}

void ScrollView::Disabled() {
  dragged_ = false;
  Stop();
}

void ScrollView::OnPossibleDrag(const PointerEvent& event) {
  ForDragsAround(Object(), [&](IDrag& around) { around.OnPossibleDrag(event); });
  Stop();
}

void ScrollView::OnBeginDrag(const PointerEvent& event) {
  const bool isSideways = std::abs(event.moved.x) > std::abs(event.moved.y);
  // With a single open axis, a drag mainly along the other is passed on: a vertical list gives
  // away a move of (12, 3). Equal parts count as upright.
  belongsToOthers_ = horizontal != vertical && isSideways != horizontal;
  if (belongsToOthers_) return ForDragsAround(Object(), [&](IDrag& around) { around.OnBeginDrag(event); });
  if (!content) return;
  dragged_ = true;
  // Taken at the present position and not at the press, so the content does not jump by the drag
  // threshold.
  grip_ = Canvas::ToObject(View(), event.position);
  gripPlace_ = content->GetRect().AnchoredPosition();
}

void ScrollView::OnDrag(const PointerEvent& event) {
  if (belongsToOthers_) return ForDragsAround(Object(), [&](IDrag& around) { around.OnDrag(event); });
  if (!dragged_ || !content) return;
  // Worked out from the grip each time, so the resistance below applies to the whole pull and does
  // not pile up over the frames.
  Vec2 place = gripPlace_ + Canvas::ToObject(View(), event.position) - grip_;
  const Boxes boxes = Measure();
  const Vec2 back = WayBack(boxes, place - content->GetRect().AnchoredPosition());
  place = place + back;
  if (elastic) place = place - Vec2{Resisted(back.x, boxes.view.width), Resisted(back.y, boxes.view.height)};
  SetPlace(place);
}

void ScrollView::OnEndDrag(const PointerEvent& event) {
  dragged_ = false;
  if (std::exchange(belongsToOthers_, false)) ForDragsAround(Object(), [&](IDrag& around) { around.OnEndDrag(event); });
}

bool ScrollView::OnWheel(const PointerEvent& event) {
  if (!content || dragged_) return false;
  const Vec2 wish = wheelWay_ - Vec2{horizontal ? event.moved.x : 0, vertical ? event.moved.y : 0} * wheelStep;
  // Cut at the end: a wish of -120 with only 50 left to go becomes -50. With less than one unit
  // left, the turn is refused and the next one outwards gets it.
  const Vec2 way = wish + WayBack(Measure(), wish);
  if (std::abs(way.x) < standstill && std::abs(way.y) < standstill) return false;
  velocity_ = {};
  wheelWay_ = way;
  return true;
}

void ScrollView::LateTick() {
  if (!content) return;
  const float seconds = World::Current().clock.UnscaledDelta();
  if (seconds > 0) {
    if (!dragged_) Glide(seconds);
    const Vec2 place = content->GetRect().AnchoredPosition();
    // In a frame of 1/60 second the speed takes over a sixth of the difference, which evens out
    // single jerky frames.
    if (dragged_ && inertia)
      velocity_ = velocity_ + ((place - lastPlace_) / seconds - velocity_) * std::min(1.0f, seconds * dragFollowing);
    lastPlace_ = place;
  }
  const Boxes now = Measure();
  if (now == told_) return;
  // Noted before the event, so that a handler that moves the content causes another event in a
  // later tick.
  told_ = now;
  moved(NormalizedPosition());
}

void ScrollView::Glide(float seconds) {
  // The wheel's distance goes before glide and swing back. At 1/60 second a frame takes 0.3 of it:
  // 120 gives 36, then about 25.
  if (wheelWay_ != Vec2{}) {
    const bool arrives = wheelWay_.Length() < standstill;
    const Vec2 step = wheelWay_ * (arrives ? 1 : std::min(1.0f, seconds * wheelFollowing));
    wheelWay_ = arrives ? Vec2{} : wheelWay_ - step;
    return SetPlace(content->GetRect().AnchoredPosition() + step);
  }
  const Vec2 back = WayBack(Measure(), {});
  if (!IsGap(back.x) && !IsGap(back.y) && velocity_ == Vec2{}) return;
  const auto glide = [&](float place, float wayBack, float& speed) {
    if (IsGap(wayBack)) {
      if (elastic) return SwingTo(place, place + wayBack, speed, elasticity, seconds);
      speed = 0;
      return place + wayBack;
    }
    // The power makes the loss independent of the frame rate: 1000 falls to 135 within a second.
    // The cut to 0 below lets the early return above take effect.
    speed = inertia ? speed * std::pow(deceleration, seconds) : 0;
    if (std::abs(speed) < standstill) speed = 0;
    return place + speed * seconds;
  };
  const Vec2 place = content->GetRect().AnchoredPosition();
  SetPlace({glide(place.x, back.x, velocity_.x), glide(place.y, back.y, velocity_.y)});
}

}  // namespace engine
