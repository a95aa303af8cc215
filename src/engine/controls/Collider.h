#pragma once

#include <boost/describe/class.hpp>

#include "engine/draw/Graphic.h"

namespace engine {

// A flat box by which touches find a thing of the world, in the object's own units. It is not seen, but stands in the
// drawing order like everything else.
class Collider : public Graphic {
 public:
  Collider() { takesHits = true; }

  Vec2 center, size{1, 1};

  Box Area() const { return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y}; }
  bool Covers(Vec2 place) const override { return Area().Contains(place); }
};

BOOST_DESCRIBE_STRUCT(Collider, (), (center, size))

}  // namespace engine
