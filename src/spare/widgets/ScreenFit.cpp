/*
 * Places an object on the top or bottom edge of a camera's view, and converts lengths through
 * pixels, using the screen's density and the camera's size.
 */
#include "spare/widgets/ScreenFit.h"

#include "engine/device/Device.h"
#include "foundation/Debugger.h"

void SafeAreaController::Created() {
  const Vec3 local = Object().Position();
  Vec3 place = Object().WorldPosition();
  place.y = cam->ViewportToWorld({0, anchor == Anchor::Upper ? 1.0f : 0.0f, 0}).y;
  Object().SetWorldPosition(place);
  // Under a tilted parent a change of world height also shifts local x and z, so these are put
  // back.
  Object().SetPosition({local.x, Object().Position().y, local.z});
}

namespace spritekit {

static constexpr float millimetresPerInch = 25.4f;

static bool IsThere(const Ref<engine::Camera>& camera) {
  Debugger::Assert(bool(camera), "Camera is null");
  return bool(camera);
}

float ZDTool::GetScreenDPI() {
  const float density = engine::Device::Current().facts.density;
  // A density of 0 would otherwise be a divisor in ConvertPixelToMillimeter.
  return density == 0 ? 160 : density;
}

float ZDTool::ConvertPixelToMillimeter(const Ref<engine::Camera>& camera, float pixel) {
  return IsThere(camera) ? pixel / GetScreenDPI() * millimetresPerInch : -1;
}

float ZDTool::ConvertMillimeterToWorldLength(const Ref<engine::Camera>& camera, float millimeter) {
  // At 254 dots per inch, 10 millimetres are 254 / 25.4 * 10 = 100 pixels.
  return IsThere(camera) ? ConvertPixelToWorldLength(camera, GetScreenDPI() / millimetresPerInch * millimeter) : -1;
}

float ZDTool::ConvertPixelToWorldLength(const Ref<engine::Camera>& camera, float pixel) {
  return IsThere(camera) ? 2 * camera->size / engine::Device::Current().facts.screenSize.y * pixel : -1;
}

}  // namespace spritekit
