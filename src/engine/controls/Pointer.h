#pragma once

#include <vector>

#include "engine/controls/Input.h"
#include "engine/core/Scene.h"

namespace engine {

// One thing that a touch did, told to whom it concerns.
struct PointerEvent {
  int id = 0;              // of the touch; 0 is the mouse
  Vec2 position;           // pixels from the window's lower left corner
  Vec2 pressPosition;      // where it went down
  Vec2 moved;              // since the last frame; at the begin of a drag since the press
  Ref<SceneObject> under;  // what lies in front there and takes hits, or nothing
};

// How a component hears a touch. The first thing under it that takes hits ends the search; the event goes to the
// components of that object, or of the nearest one outwards, that have the interface.
class IPointerDown {
 public:
  virtual void OnPointerDown(const PointerEvent& event) = 0;

 protected:
  virtual ~IPointerDown() = default;
};

// Goes to whoever was pressed, wherever the touch ends.
class IPointerUp {
 public:
  virtual void OnPointerUp(const PointerEvent& event) = 0;

 protected:
  virtual ~IPointerUp() = default;
};

// Pressed and released on the same thing, without a drag in between.
class IPointerClick {
 public:
  virtual void OnPointerClick(const PointerEvent& event) = 0;

 protected:
  virtual ~IPointerClick() = default;
};

// Every object from the hit one outwards is entered.
class IPointerEnter {
 public:
  virtual void OnPointerEnter(const PointerEvent& event) = 0;

 protected:
  virtual ~IPointerEnter() = default;
};

class IPointerExit {
 public:
  virtual void OnPointerExit(const PointerEvent& event) = 0;

 protected:
  virtual ~IPointerExit() = default;
};

// A touch that moves past the threshold becomes a drag of the nearest taker outwards; its press gives no click.
class IDrag {
 public:
  // The press that may become a drag.
  virtual void OnPossibleDrag(const PointerEvent&) {}
  virtual void OnBeginDrag(const PointerEvent& event) = 0;
  virtual void OnDrag(const PointerEvent& event) = 0;
  virtual void OnEndDrag(const PointerEvent& event) = 0;

 protected:
  virtual ~IDrag() = default;
};

// For a taker that leaves a drag to the next one around it, which may do the same.
template <class Act>
void ForDragsAround(const SceneObject& object, Act act) {
  for (Ref<SceneObject> around = object.Parent(); around; around = around->Parent()) {
    const auto takers = around->GetAll<IDrag>();
    for (const Ref<IDrag>& taker : takers) act(*taker);
    if (!takers.empty()) return;
  }
}

// The mouse's wheel was turned above it; `moved` says how far. Whoever cannot follow, such as a list at its end, gives
// false, and the next one outwards is asked.
class IWheel {
 public:
  virtual bool OnWheel(const PointerEvent& event) = 0;

 protected:
  virtual ~IWheel() = default;
};

// Brings the touches of each frame to the scene, before anything else of the frame runs.
class Pointer {
 public:
  static Pointer& Current();
  Pointer();

  // How far a touch moves before it drags, in pixels.
  float dragThreshold = 10;

  // The object that a touch at this place of the window meets, or nothing.
  static Ref<SceneObject> HitAt(Vec2 position);

 private:
  struct Press {
    PointerEvent event;
    std::vector<Ref<SceneObject>> entered;  // what lies under the touch and everything outwards
    Ref<SceneObject> down;                  // who heard the press
    Ref<SceneObject> click;                 // who would hear the click
    Ref<SceneObject> drag;                  // who would drag
    bool dragging = false;
  };

  void BeginFrame();
  void Down(Press& press);
  void Move(Press& press);
  void Up(Press& press, bool canceled);
  void Enter(Press& press, Ref<SceneObject> under);
  void TurnWheel(const Input& input);

  std::vector<Press> presses_;
};

}  // namespace engine
