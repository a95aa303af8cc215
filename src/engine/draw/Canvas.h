#pragma once

#include "engine/core/Scene.h"

namespace engine {

enum class CanvasKind : std::uint8_t { Camera, Overlay };

// The root of flat things that are measured in units of a reference screen, of which every screen shows at least the
// whole. It stands before the main camera, or over everything, where its world is the screen's pixels. It is drawn as
// one piece; switched off, it hides everything below it.
class Canvas : public Component {
 public:
  // Every screen shows at least so many units.
  static constexpr Vec2 usualReference{720, 1280};

  CanvasKind kind = CanvasKind::Camera;
  Vec2 reference = usualReference;
  int sortingLayer = 0;
  int sortingOrder = 0;
  // Leaves the piece that it stands in and finds its own place among all.
  bool overridesSorting = false;
  // Off: touches pass through all of it.
  bool takesHits = true;
  // Touches reach it through the colliders in front of it.
  bool ignoresColliders = false;

  bool IsOverlay() const { return kind == CanvasKind::Overlay; }
  // Pixels of the screen for one unit.
  float UnitPixels() const;
  // Fits the rectangle to the screen. Comes by itself with each frame.
  void Fit();

  void Joined() override;
  void Left() override;
  void Created() override { Fit(); }

  // A place on the screen in an object's own units, whichever canvas or camera shows it.
  static Vec2 ToObject(const SceneObject& object, Vec2 pixel);
  // And back.
  static Vec2 ToScreen(const SceneObject& object, Vec2 place);
};

}  // namespace engine
