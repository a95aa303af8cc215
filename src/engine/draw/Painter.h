#pragma once

#include <span>

#include "engine/draw/Mesh.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Text.h"

namespace engine {

// Takes what graphics draw and turns it into few calls for the machine. Everything is given in the units of the object
// that is being drawn.
class Painter {
 public:
  // A part of a drawing, as shares from its upper left, over a box.
  virtual void Draw(const Sprite& sprite, Box part, Box place, Color color, bool glows = false) = 0;
  // A whole drawing that is turned: its middle, and from there to its right and upper edge.
  virtual void Draw(const Sprite& sprite, Vec2 middle, Vec2 right, Vec2 up, Color color, bool glows = false) = 0;
  // Triangles on a drawing, in their own colours times `tint`; on no drawing they have nothing but these.
  virtual void Draw(const Sprite* sprite, std::span<const Vertex> vertices, std::span<const std::uint32_t> triangles,
                    Color tint, bool glows = false) = 0;
  // A text into a box, or without one round the origin. `unit` is the length of one of its own units.
  virtual void Draw(const Text& text, Box place, float unit, Color tint) = 0;

 protected:
  ~Painter() = default;
};

}  // namespace engine
