/*
 * Turns places between the world, the main camera's view and the screen's pixels, and fits
 * canvases to the screen. Cameras stand in a shared list while they are enabled, and the front one
 * serves as the main camera. A place goes from the world to a share of the view and then to
 * pixels, and back the same way. The canvas conversions first look at the topmost ancestor: under
 * an overlay the world already is pixels, elsewhere the main camera converts.
 */
#include "engine/draw/Camera.h"

#include <algorithm>
#include <vector>

#include "engine/device/Device.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Parts.h"

namespace engine {

static std::vector<Ref<Camera>> cameras;

static Vec2 Screen() { return Device::Current().facts.screenSize; }

void Camera::Enabled() { cameras.push_back(this); }
void Camera::Disabled() { std::erase(cameras, Ref<Camera>(this)); }

Ref<Camera> Camera::Main() {
  // Entries that test as empty go first, so that front() is a camera that can be used.
  std::erase_if(cameras, [](const Ref<Camera>& camera) { return !camera; });
  return cameras.empty() ? Ref<Camera>() : cameras.front();
}

float Camera::Aspect() const { return Screen().x / Screen().y; }

Vec3 Camera::WorldToViewport(Vec3 place) const {
  // With size 5 on a screen of 1000 by 2000 the view is 5 by 10 units, so a place 2.5 to the right
  // of the camera gets x = 2.5 / 5 + 0.5 = 1, the right edge. z stays a distance in world units.
  const Vec3 from = place - Object().WorldPosition();
  const Vec2 view = ViewSize();
  return {from.x / view.x + 0.5f, from.y / view.y + 0.5f, from.z};
}

Vec3 Camera::ViewportToWorld(Vec3 share) const {
  const Vec2 view = ViewSize();
  return Object().WorldPosition() + Vec3{(share.x - 0.5f) * view.x, (share.y - 0.5f) * view.y, share.z};
}

Vec3 Camera::WorldToScreen(Vec3 place) const { return WorldToViewport(place) * Vec3{Screen().x, Screen().y, 1}; }

Vec3 Camera::ScreenToWorld(Vec3 pixel) const {
  return ViewportToWorld({pixel.x / Screen().x, pixel.y / Screen().y, pixel.z});
}

// ---- canvases ----

void Canvas::Joined() { Parts::Of(Object()).canvas = this; }
void Canvas::Left() { Parts::Of(Object()).canvas = nullptr; }

// The smaller ratio lets the whole reference fit: 1080 by 2400 against 720 by 1280 gives min(1.5,
// 1.875) = 1.5, and Fit then makes the rectangle 720 by 1600.
float Canvas::UnitPixels() const { return std::min(Screen().x / reference.x, Screen().y / reference.y); }

void Canvas::Fit() {
  SceneObject& object = Object();
  const Ref<SceneObject> parent = object.Parent();
  if (parent && parent->GetAround<Canvas>()) return;  // a part of another canvas takes its place there
  object.MakeRect().SetSize(Screen() / UnitPixels());
  float scale = UnitPixels();
  Vec3 middle{Screen().x / 2, Screen().y / 2, object.Position().z};
  if (kind == CanvasKind::Camera) {
    const Ref<Camera> camera = Camera::Main();
    // Without a camera the rectangle has its new size, but position and scale stay as they were.
    if (!camera) return;
    // The factor is the world's units in one pixel: with size 5 and 2000 pixels of height it is 10
    // / 2000 = 0.005.
    scale *= 2 * camera->size / Screen().y;
    const Vec3 place = camera->Object().WorldPosition();
    middle = {place.x, place.y, object.Position().z};
  }
  object.SetPosition(middle);
  object.SetScale({scale, scale, 1});
}

static bool IsOnOverlay(const SceneObject& object) {
  const SceneObject* root = &object;
  while (root->Parent()) root = &*root->Parent();
  const Parts* parts = Parts::Find(*root);
  return parts && parts->canvas && parts->canvas->IsOverlay();
}

Vec2 Canvas::ToObject(const SceneObject& object, Vec2 pixel) {
  Vec3 world{pixel.x, pixel.y, 0};
  if (!IsOnOverlay(object))
    if (const Ref<Camera> camera = Camera::Main()) world = camera->ScreenToWorld(world);
  return object.WorldPlacement().Undo(world).XY();
}

Vec2 Canvas::ToScreen(const SceneObject& object, Vec2 place) {
  const Vec3 world = object.WorldPlacement().Apply({place.x, place.y, 0});
  if (!IsOnOverlay(object))
    if (const Ref<Camera> camera = Camera::Main()) return camera->WorldToScreen(world).XY();
  return world.XY();
}

}  // namespace engine
