#pragma once

#include <boost/describe.hpp>

#include "engine/draw/Camera.h"
#include "foundation/Host.h"

// Puts an object of the world on the upper or lower edge of what a camera sees, once, when it is made.
class SafeAreaController : public Component {
 public:
  enum class Anchor : int { Lower, Upper };
  BOOST_DESCRIBE_NESTED_ENUM(Anchor, Lower, Upper)

  Ref<engine::Camera> cam;
  Anchor anchor = Anchor::Upper;

  void Created() override;

 private:
  BOOST_DESCRIBE_CLASS(SafeAreaController, (), (cam, anchor), (), ())
};

// What the main camera sees, in units of the world.
struct SameScreen {
  static Vec2 GetScreenSize() { return engine::Camera::Main()->ViewSize(); }
};

// Lengths on the glass, in pixels, millimetres and units of the world. Without a camera the answer is -1.
namespace spritekit {
struct ZDTool {
  static float GetScreenDPI();
  static float ConvertPixelToMillimeter(const Ref<engine::Camera>& camera, float pixel);
  static float ConvertMillimeterToWorldLength(const Ref<engine::Camera>& camera, float millimeter);
  static float ConvertPixelToWorldLength(const Ref<engine::Camera>& camera, float pixel);
};
}  // namespace spritekit
