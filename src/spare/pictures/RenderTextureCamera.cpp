/*
 * Renders the scene through one camera into a picture in memory. BuildTexture2D chooses the size
 * and puts a Shot on the stack; the Shot changes which cameras and canvases are on and the
 * device's screen size, and its destructor puts them back. Rendering and cutting must therefore
 * happen while the Shot lives.
 */
#include "spare/pictures/RenderTextureCamera.h"

#include <algorithm>
#include <vector>

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "foundation/Guard.h"
#include "spare/pictures/ZDTool.h"

void RenderTextureCamera::Created() { Get<engine::Camera>()->SetEnabled(false); }

namespace {

// Until it goes, the scene is seen through one camera on a screen of another size.
class Shot {
 public:
  Shot(const Ref<engine::Camera>& camera, Vec2 size) : camera_(camera) {
    const World& world = World::Current();
    for (const Ref<engine::Camera>& other : world.FindAll<engine::Camera>()) Hide(other);
    for (const Ref<engine::Canvas>& canvas : world.FindAll<engine::Canvas>())
      if (canvas->IsOverlay()) Hide(canvas);
    camera_->SetEnabled(true);
    screen_ = size;
  }
  ~Shot() {
    screen_ = before_;
    // Before the loop: if this camera was on beforehand, it is in hidden_ too and gets switched on
    // again there.
    camera_->SetEnabled(false);
    for (const Ref<Component>& other : hidden_) other->SetEnabled(true);
  }

 private:
  void Hide(const Ref<Component>& other) {
    // What was off already is not noted, or the destructor would switch it on.
    if (!other->IsEnabled()) return;
    other->SetEnabled(false);
    hidden_.push_back(other);
  }

  Ref<engine::Camera> camera_;
  std::vector<Ref<Component>> hidden_;
  Vec2& screen_ = engine::Device::Current().facts.screenSize;
  // Must stay declared after screen_, through which it reads the old size before the constructor's
  // body overwrites it.
  const Vec2 before_ = screen_;
};

}  // namespace

engine::Picture RenderTextureCamera::BuildTexture2D() try {
  const Vec2 screen = engine::Device::Current().facts.screenSize;
  const Vec2 size = useFullScreen ? screen
                                  : Vec2{std::min(static_cast<float>(width), screen.x),
                                         std::min(static_cast<float>(height), screen.y)};
  const Shot shot(Get<engine::Camera>(), size);
  return core::ZDTool::Cut(engine::Renderer::Current().Take(), 0, 0, static_cast<int>(size.x),
                           static_cast<int>(size.y));
}
FAILS_WITH({})
