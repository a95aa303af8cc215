/*
 * Turns the touches and the wheel of a frame into calls on the objects of the scene. Each touch
 * has a Press from its beginning to its end: Down picks the objects that will hear of the press,
 * the click and the drag, and Move and Up keep to that choice. Enter follows separately what lies
 * under the finger. Input has to build its frame before BeginFrame reads it, which is why the
 * constructor asks for Input first.
 */
#include "engine/controls/Pointer.h"

#include <algorithm>

#include "engine/controls/Collider.h"
#include "engine/core/World.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Scenery.h"

namespace engine {

// ---- who hears it ----

template <class T>
static bool Takes(const SceneObject& object) {
  return std::ranges::any_of(object.Components(),
                             [](Component* component) { return component->IsActive() && dynamic_cast<T*>(component); });
}

// The object itself or the nearest outwards that has the interface, or nothing.
template <class T>
static Ref<SceneObject> TakerAround(Ref<SceneObject> object) {
  while (object && !Takes<T>(*object)) object = object->Parent();
  return object;
}

template <class T>
static void Tell(Ref<SceneObject> object, void (T::*method)(const PointerEvent&), const PointerEvent& event) {
  if (!object) return;
  // Each taker is checked right before its call, since one told earlier may have switched it off.
  // An exception is logged, and the others still hear the event.
  for (const Ref<T>& taker : object->GetAll<T>()) try {
      if (taker && dynamic_cast<Component&>(*taker).IsActive()) ((*taker).*method)(event);
    } catch (...) {
      LogCaught(std::source_location::current());
    }
}

// ---- the frame's touches ----

Pointer& Pointer::Current() { return World::Current().Own<Pointer>(); }

// The thing in front, but for colliders in front of a canvas that does not care for them.
Ref<SceneObject> Pointer::HitAt(Vec2 position) {
  const std::vector<Ref<SceneObject>> under = Scenery::Current().At(position);
  const auto seesThrough = [](const Ref<SceneObject>& object) {
    const Ref<Canvas> canvas = object->GetAround<Canvas>();
    return canvas && canvas->ignoresColliders;
  };
  // A collider counts only if nothing behind it belongs to a canvas that ignores colliders;
  // otherwise the search goes on to the next thing. Whatever has no collider is taken at once.
  for (auto hit = under.begin(); hit != under.end(); ++hit)
    if (!(*hit)->Get<Collider>() || std::none_of(hit + 1, under.end(), seesThrough)) return *hit;
  return {};
}

Pointer::Pointer() {
  Input::Current();  // reads its frame first
  World::Current().touches.Add([this] { BeginFrame(); });
}

void Pointer::BeginFrame() {
  for (const Touch& touch : std::vector(Input::Current().Touches())) {
    const auto press = std::ranges::find_if(presses_, [&](const Press& one) { return one.event.id == touch.id; });
    if (touch.phase == TouchPhase::Began) {
      if (press != presses_.end()) {  // its end was never told
        // Ending it as canceled tells the release, the end of a drag and the exits, but no click.
        Up(*press, true);
        presses_.erase(press);
      }
      presses_.push_back({.event = {.id = touch.id, .position = touch.position, .pressPosition = touch.position}});
      Down(presses_.back());
      continue;
    }
    if (press == presses_.end()) continue;
    press->event.position = touch.position;
    press->event.moved = touch.moved;
    // Comes before the end, so a touch that moves and ends in one frame can still begin a drag,
    // which then rules out the click.
    if (touch.moved != Vec2{}) Move(*press);
    if (!touch.IsOver()) continue;
    Up(*press, touch.phase == TouchPhase::Canceled);
    presses_.erase(press);
  }
  if (Input::Current().Wheel() != Vec2{}) TurnWheel(Input::Current());
}

void Pointer::TurnWheel(const Input& input) {
  const Vec2 place = input.MousePosition();
  const PointerEvent event{.position = place, .pressPosition = place, .moved = input.Wheel(), .under = HitAt(place)};
  // Goes outwards from the object under the mouse until a taker returns true; here moved holds
  // wheel steps, not pixels.
  for (Ref<SceneObject> object = event.under; object; object = object->Parent())
    for (const Ref<IWheel>& taker : object->GetAll<IWheel>()) try {
        if (taker && dynamic_cast<Component&>(*taker).IsActive() && taker->OnWheel(event)) return;
      } catch (...) {
        LogCaught(std::source_location::current());
      }
}

void Pointer::Down(Press& press) {
  const Ref<SceneObject> under = HitAt(press.event.position);
  // Comes first, as it sets event.under for the calls below, and a Control then knows the finger
  // is on it when the press arrives.
  Enter(press, under);
  press.down = TakerAround<IPointerDown>(under);
  press.click = TakerAround<IPointerClick>(under);
  // Sought apart from the others, so a press may have its click taken by one object and its drag
  // by another further out.
  press.drag = TakerAround<IDrag>(under);
  Tell(press.down, &IPointerDown::OnPointerDown, press.event);
  Tell(press.drag, &IDrag::OnPossibleDrag, press.event);
}

void Pointer::Move(Press& press) {
  Enter(press, HitAt(press.event.position));
  const Vec2 way = press.event.position - press.event.pressPosition;
  if (!press.dragging && press.drag && way.Length() > dragThreshold) {
    press.dragging = true;
    // The first OnDrag gets the whole way since the press, so nothing is lost to the threshold. If
    // that were 10, three moves of 4 pixels would begin the drag with 12.
    press.event.moved = way;
    Tell(press.down, &IPointerUp::OnPointerUp, press.event);
    // The release has just been told, so Up must neither repeat it nor find anything to click.
    press.down = press.click = {};
    Tell(press.drag, &IDrag::OnBeginDrag, press.event);
  }
  if (press.dragging) Tell(press.drag, &IDrag::OnDrag, press.event);
}

void Pointer::Up(Press& press, bool canceled) {
  const Ref<SceneObject> under = canceled ? nullptr : HitAt(press.event.position);
  press.event.under = under;
  Tell(press.down, &IPointerUp::OnPointerUp, press.event);
  // Compares takers, not the things hit: a finger may come up on another child of the same object
  // and still click. The first test keeps two empty results from counting as equal.
  if (press.click && press.click == TakerAround<IPointerClick>(under))
    Tell(press.click, &IPointerClick::OnPointerClick, press.event);
  if (press.dragging) Tell(press.drag, &IDrag::OnEndDrag, press.event);
  Enter(press, nullptr);
}

void Pointer::Enter(Press& press, Ref<SceneObject> under) {
  press.event.under = under;
  std::vector<Ref<SceneObject>> now;
  for (Ref<SceneObject> object = under; object; object = object->Parent()) now.push_back(object);
  const auto isIn = [](const std::vector<Ref<SceneObject>>& list, Ref<SceneObject> object) {
    return std::ranges::find(list, object) != list.end();
  };
  const std::vector<Ref<SceneObject>> before = std::exchange(press.entered, now);
  // Only the difference between the two chains is told, exits before entries. From a child to its
  // parent, the child hears an exit and the parent nothing, as it stands in both lists.
  for (const Ref<SceneObject>& object : before)
    if (!isIn(now, object)) Tell(object, &IPointerExit::OnPointerExit, press.event);
  for (const Ref<SceneObject>& object : now)
    if (!isIn(before, object)) Tell(object, &IPointerEnter::OnPointerEnter, press.event);
}

}  // namespace engine
