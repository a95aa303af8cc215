/*
 * Adds a frame's share of the speed to the texture offset, keeping just the fraction so precision
 * lasts.
 */
#include "spare/pictures/UVStream.h"

#include <cmath>

void UVStream::Tick() {
  Vec2& offset = Get<engine::MeshView>()->material->offset;
  const Vec2 way = speed * World::Current().clock.Delta();
  const auto wrapped = [](float place) { return place - std::floor(place); };
  offset = {wrapped(offset.x + way.x), wrapped(offset.y - way.y)};
}
