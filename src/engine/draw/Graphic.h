#pragma once

#include <cstdint>

#include "engine/core/Scene.h"
#include "engine/core/Tween.h"

namespace engine {

class Painter;

// Flat things are measured in drawn units; in the world this many make one.
constexpr float drawnUnitsInWorldUnit = 100;

// Something that lies in the scene's drawing order: it is seen, it takes hits, or both. Within a piece (the scene, a
// canvas, a sorting group) things lie back to front by sorting layer, sorting order, depth (smaller z is nearer) and
// place in the tree. One object carries one.
class Graphic : public Component {
 public:
  Color color;
  int sortingLayer = 0;
  int sortingOrder = 0;
  // Whether touches stop here. Nothing here or outwards that says no may be in the way.
  bool takesHits = false;

  // Draws into the object's own units. The colour comes with the alpha of everything around.
  virtual void Paint(Painter&, const Color&) {}
  // Whether a place in the object's own units belongs to it.
  virtual bool Covers(Vec2 place) const;

  void Joined() override;
  void Left() override;

 private:
  friend class Scenery;
  Graphic* next_ = nullptr;  // another on the same object
};

// Its object and everything below is drawn as one thing, which stands in the order by its own layer, order and depth.
class SortingGroup : public Component {
 public:
  int sortingLayer = 0;
  int sortingOrder = 0;

  void Joined() override;
  void Left() override;
};

// Cuts off what sticks out of its object's rectangle, for touches too.
class Crop : public Component {
 public:
  void Joined() override;
  void Left() override;
};

// The colour, or only its opacity.
Tween ColorTo(Ref<Graphic> graphic, Color color, float seconds);
Tween FadeTo(Ref<Graphic> graphic, float alpha, float seconds);

}  // namespace engine
