#pragma once

#include <boost/describe/class.hpp>

#include "engine/controls/Pointer.h"
#include "engine/core/Event.h"

namespace engine {

// Moves a content that is larger than the window onto it. The content follows the finger, glides on, and swings back
// when it was pulled past its end. Where it moves on one way only, a drag across belongs to those around it.
class ScrollView : public Component, public IDrag, public IWheel {
 public:
  Ref<SceneObject> content;
  Ref<SceneObject> viewport;  // nothing: this object itself
  bool horizontal = false;
  bool vertical = true;
  bool inertia = true;
  bool elastic = true;          // can be pulled past its ends
  float deceleration = 0.135f;  // how much speed is left after a second of gliding
  float elasticity = 0.1f;      // seconds that the swing back takes, about

  // The content moved, by a finger, by gliding or by code: its place from (0, 0) at the lower left end to (1, 1).
  Event<Vec2> moved;

  Vec2 NormalizedPosition() const;
  void SetNormalizedPosition(Vec2 position);
  // Units per second.
  Vec2 Velocity() const { return velocity_; }
  void SetVelocity(Vec2 velocity) { velocity_ = velocity; }
  void Stop() { velocity_ = wheelWay_ = {}; }
  bool IsDragged() const { return dragged_; }

  void Enabled() override;
  void Disabled() override;
  void LateTick() override;
  // A finger on the content stops it.
  void OnPossibleDrag(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  bool OnWheel(const PointerEvent& event) override;

 protected:
  SceneObject& View() const { return viewport ? *viewport : Object(); }
  // Moves the content, and the finger's hold on it.
  void Shift(Vec2 by);

 private:
  struct Boxes {
    Box content, view;  // in the view's units
    friend bool operator==(const Boxes&, const Boxes&) = default;
  };
  Boxes Measure() const;
  // The way back when the content, moved this far, leaves a gap. One that is smaller than the view hugs the side of its
  // pivot.
  Vec2 WayBack(const Boxes& boxes, Vec2 move) const;
  void Glide(float seconds);
  void SetPlace(Vec2 place);

  bool dragged_ = false;
  bool belongsToOthers_ = false;  // the drag, for it goes across the only way
  Vec2 grip_;                     // where the finger took hold, in the view's units
  Vec2 gripPlace_;                // the content's place then
  Vec2 velocity_;
  Vec2 wheelWay_;   // that the wheel still has to move it
  Vec2 lastPlace_;  // the content's, in the last frame
  Boxes told_;
};

BOOST_DESCRIBE_STRUCT(ScrollView, (), (content, viewport, horizontal, vertical, inertia, elastic, moved))

}  // namespace engine
