#pragma once

#include "engine/core/Scene.h"

namespace engine {

class Canvas;
class Crop;
class Graphic;
class SortingGroup;

// What an object carries that the drawing order must know.
struct Parts {
  Graphic* graphic = nullptr;
  Canvas* canvas = nullptr;
  SortingGroup* group = nullptr;
  Crop* crop = nullptr;

  static Parts& Of(const SceneObject& object);          // made when there are none
  static const Parts* Find(const SceneObject& object);  // or nothing
};

}  // namespace engine
