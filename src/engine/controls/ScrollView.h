#pragma once

#include "engine/controls/Pointer.h"
#include "engine/core/Event.h"

namespace engine {

// Moves a content that is larger than the window onto it. The content follows the finger, glides on, and swings back
// when it was pulled past its end.
class ScrollView : public Component, public IPointerDown, public IDrag {
 public:
  Ref<SceneObject> content;
  Ref<SceneObject> viewport;  // nothing: this object itself
  bool horizontal = false;
  bool vertical = true;
  bool inertia = true;
  // How much speed is left after one second of gliding.
  float deceleration = 0.135f;
  // Seconds that the swing back takes, about.
  float elasticity = 0.1f;

  // The content moved, by a finger, by gliding or by code: its place from (0, 0) at the lower left end to (1, 1).
  Event<Vec2> moved;

  Vec2 NormalizedPosition() const;
  void SetNormalizedPosition(Vec2 position);
  // Units per second.
  Vec2 Velocity() const { return velocity_; }
  void SetVelocity(Vec2 velocity) { velocity_ = velocity; }
  void Stop() { velocity_ = {}; }
  bool IsDragged() const { return dragged_; }

  void Enabled() override;
  void Disabled() override;
  void LateTick() override;
  // A finger on the list stops it.
  void OnPointerDown(const PointerEvent& event) override;
  void OnPossibleDrag(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;

 protected:
  SceneObject& View() const { return viewport ? *viewport : Object(); }

 private:
  // The content's rectangle and the view's, in the view's units.
  Box ContentBox() const;
  // How far the content has to move so that no gap shows; 0 when it fills the view or lies within it.
  Vec2 Overshoot(Vec2 move) const;
  void Place(Vec2 position);
  void TellIfMoved();

  bool dragged_ = false;
  int finger_ = 0;
  Vec2 grip_;       // the finger's place when the drag began, in the view's units
  Vec2 gripStart_;  // the content's place then
  Vec2 velocity_;
  Vec2 before_;  // the content's place in the last frame
  Box toldContent_, toldView_;
};

}  // namespace engine
