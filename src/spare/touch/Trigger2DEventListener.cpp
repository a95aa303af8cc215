/*
 * Compares the object's collider with all others of the World in each fixed tick, and reports
 * those that overlap now but did not a tick ago. One that overlaps at the first tick is reported
 * too, and so is one that left and came back.
 */
#include "spare/touch/Trigger2DEventListener.h"

#include <algorithm>

static bool Meet(const engine::Collider& a, const engine::Collider& b) {
  struct Span {
    Vec2 middle, half;
  };
  const auto spanOf = [](const engine::Collider& collider) {
    const engine::Placement place = collider.Object().WorldPlacement();
    const Vec2 right = place.right * collider.size.x, up = place.up * collider.size.y;
    // A square of size 2 turned by 45 degrees gets half extents of about 1.41, those of the
    // upright box round it.
    return Span{place.Apply({collider.center.x, collider.center.y, 0}).XY(),
                Vec2{std::abs(right.x) + std::abs(up.x), std::abs(right.y) + std::abs(up.y)} / 2};
  };
  const Span first = spanOf(a), second = spanOf(b);
  const Vec2 way = first.middle - second.middle, reach = first.half + second.half;
  // Boxes that merely touch do not meet.
  return std::abs(way.x) < reach.x && std::abs(way.y) < reach.y;
}

void Trigger2DEventListener::FixedTick() {
  const Collider own = Get<engine::Collider>();
  std::vector<Collider> inside;
  for (const Collider& other : World::Current().FindAll<engine::Collider>())
    if (other != own && Meet(*own, *other)) inside.push_back(other);
  // The new list is in place before the events go out.
  const std::vector<Collider> before = std::exchange(inside_, inside);
  for (const Collider& other : inside)
    if (std::ranges::find(before, other) == before.end()) onTriggerEnter(own, other);
}
