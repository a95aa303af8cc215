#pragma once

#include <cstdint>

#include "engine/core/Scene.h"

namespace engine {

class Canvas;
class Crop;
class Graphic;
class SortingGroup;

// What an object carries that the drawing order must know. Found by the object's slot, so that a walk over the scene
// asks no component for its class.
struct Parts {
  std::uint32_t id = 0;  // of the object
  Graphic* graphic = nullptr;
  Canvas* canvas = nullptr;
  SortingGroup* group = nullptr;
  Crop* crop = nullptr;

  static Parts& Of(const SceneObject& object);          // made when there are none
  static const Parts* Find(const SceneObject& object);  // or nothing
};

}  // namespace engine
