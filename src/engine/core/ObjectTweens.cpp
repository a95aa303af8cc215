/*
 * Describes each tweenable value of a scene object as a Property: a count of floats, a function
 * that reads them and one that writes them. The public functions pair such a record with a goal
 * and a duration and leave the rest to TweenTo. Data passes between the two sides as a plain float
 * array, so the count, both functions and the goal list must agree in length and order.
 */
#include "engine/core/Tween.h"
#include "engine/core/World.h"

// What of an object a tween can move.

namespace engine {

namespace {

// Read spreads a vector over consecutive floats; Three and Two put it together again in the same
// order. The array must have room for every part of the vector.
void Read(Vec3 v, float* n) { n[0] = v.x, n[1] = v.y, n[2] = v.z; }
void Read(Vec2 v, float* n) { n[0] = v.x, n[1] = v.y; }
Vec3 Three(const float* n) { return {n[0], n[1], n[2]}; }
Vec2 Two(const float* n) { return {n[0], n[1]}; }

// The records live as long as the program and hold no object; the object is handed to both
// functions at each call.
const Property<SceneObject> position{3, [](SceneObject& o, float* n) { Read(o.Position(), n); },
                                     [](SceneObject& o, const float* n) { o.SetPosition(Three(n)); }};
const Property<SceneObject> positionX{1, [](SceneObject& o, float* n) { *n = o.Position().x; },
                                      [](SceneObject& o, const float* n) {
                                        // The other axes are read afresh at each write, so a tween
                                        // of y can run beside this one. An object at (1, 5, 0)
                                        // given 3 goes to (3, 5, 0).
                                        const Vec3 place = o.Position();
                                        o.SetPosition({*n, place.y, place.z});
                                      }};
const Property<SceneObject> positionY{1, [](SceneObject& o, float* n) { *n = o.Position().y; },
                                      [](SceneObject& o, const float* n) {
                                        const Vec3 place = o.Position();
                                        o.SetPosition({place.x, *n, place.z});
                                      }};
// Reads and writes in world space on both sides; mixing in the local Position would make start and
// goal disagree under a moved parent.
const Property<SceneObject> worldPosition{3, [](SceneObject& o, float* n) { Read(o.WorldPosition(), n); },
                                          [](SceneObject& o, const float* n) { o.SetWorldPosition(Three(n)); }};
// The anchored and size records go through the object's Rect, which is fetched at each call and
// not kept.
const Property<SceneObject> anchored{2, [](SceneObject& o, float* n) { Read(o.GetRect().AnchoredPosition(), n); },
                                     [](SceneObject& o, const float* n) { o.GetRect().SetAnchoredPosition(Two(n)); }};
const Property<SceneObject> anchoredX{1, [](SceneObject& o, float* n) { *n = o.GetRect().AnchoredPosition().x; },
                                      [](SceneObject& o, const float* n) {
                                        Rect& rect = o.GetRect();
                                        rect.SetAnchoredPosition({*n, rect.AnchoredPosition().y});
                                      }};
const Property<SceneObject> anchoredY{1, [](SceneObject& o, float* n) { *n = o.GetRect().AnchoredPosition().y; },
                                      [](SceneObject& o, const float* n) {
                                        // Only y is replaced; x is taken from the Rect at the
                                        // moment of writing, as another tween may have changed it.
                                        Rect& rect = o.GetRect();
                                        rect.SetAnchoredPosition({rect.AnchoredPosition().x, *n});
                                      }};
const Property<SceneObject> size{2, [](SceneObject& o, float* n) { Read(o.GetRect().Size(), n); },
                                 [](SceneObject& o, const float* n) { o.GetRect().SetSize(Two(n)); }};
const Property<SceneObject> scale{3, [](SceneObject& o, float* n) { Read(o.Scale(), n); },
                                  [](SceneObject& o, const float* n) { o.SetScale(Three(n)); }};
const Property<SceneObject> rotation{3, [](SceneObject& o, float* n) { Read(o.Rotation(), n); },
                                     [](SceneObject& o, const float* n) { o.SetRotation(Three(n)); }};
// Covers the z part of the rotation alone, so it takes one float where the record above takes
// three.
const Property<SceneObject> angle{1, [](SceneObject& o, float* n) { *n = o.Rotation().z; },
                                  [](SceneObject& o, const float* n) { o.SetAngle(*n); }};
// The opacity is a plain field, written directly without a setter.
const Property<SceneObject> alpha{1, [](SceneObject& o, float* n) { *n = o.alpha; },
                                  [](SceneObject& o, const float* n) { o.alpha = *n; }};

}  // namespace

// The goal has three numbers because the record's count is 3; a new function must keep the two
// equal.
Tween MoveTo(Ref<SceneObject> object, Vec3 to, float seconds) {
  return TweenTo(object, position, {to.x, to.y, to.z}, seconds);
}
Tween MoveXTo(Ref<SceneObject> object, float x, float seconds) { return TweenTo(object, positionX, {x}, seconds); }
Tween MoveYTo(Ref<SceneObject> object, float y, float seconds) { return TweenTo(object, positionY, {y}, seconds); }
Tween MoveInWorldTo(Ref<SceneObject> object, Vec3 to, float seconds) {
  return TweenTo(object, worldPosition, {to.x, to.y, to.z}, seconds);
}
Tween AnchorTo(Ref<SceneObject> object, Vec2 to, float seconds) {
  return TweenTo(object, anchored, {to.x, to.y}, seconds);
}
Tween AnchorXTo(Ref<SceneObject> object, float x, float seconds) { return TweenTo(object, anchoredX, {x}, seconds); }
Tween AnchorYTo(Ref<SceneObject> object, float y, float seconds) { return TweenTo(object, anchoredY, {y}, seconds); }
Tween ResizeTo(Ref<SceneObject> object, Vec2 to, float seconds) { return TweenTo(object, size, {to.x, to.y}, seconds); }
Tween ScaleTo(Ref<SceneObject> object, Vec3 to, float seconds) {
  return TweenTo(object, scale, {to.x, to.y, to.z}, seconds);
}
// One factor serves all three axes, depth included: 2 becomes (2, 2, 2).
Tween ScaleTo(Ref<SceneObject> object, float to, float seconds) { return ScaleTo(object, Vec3{to, to, to}, seconds); }
Tween TurnTo(Ref<SceneObject> object, Vec3 to, float seconds) {
  return TweenTo(object, rotation, {to.x, to.y, to.z}, seconds);
}
// The goal is passed on as it stands, with no wrapping here: 370 is handed over as 370, not as 10.
Tween TurnTo(Ref<SceneObject> object, float to, float seconds) { return TweenTo(object, angle, {to}, seconds); }
Tween FadeTo(Ref<SceneObject> object, float to, float seconds) { return TweenTo(object, alpha, {to}, seconds); }

}  // namespace engine
