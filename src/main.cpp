#include <fmt/format.h>

#include "engine/app/Application.h"
#include "engine/controls/Button.h"
#include "engine/core/World.h"
#include "engine/device/Alerts.h"
#include "engine/device/LifeCycle.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "platform/GroundFloor.h"

using namespace engine;

namespace {

// Shrinks under the finger and swings back.
class BouncingButton : public Button {
 protected:
  void Show(ControlState state, bool) override {
    const bool isPressed = state == ControlState::Pressed;
    World::Current().tweens.Kill(&Object());
    ScaleTo(&Object(), isPressed ? 0.9f : 1, isPressed ? 0.08f : 0.5f)
        .Eased(isPressed ? Ease::OutQuad : Ease::OutElastic)
        .Unscaled();
  }
};

SceneObject& AddPicture(SceneObject& parent, const char* sprite, Vec2 place, Vec2 size) {
  SceneObject& object = World::Current().Make(sprite, &parent);
  object.MakeRect().SetAnchoredPosition(place);
  Image& image = object.Add<Image>();
  image.SetSprite(sprite);
  size == Vec2{} ? image.SetNativeSize() : object.GetRect().SetSize(size);
  return object;
}

Text& AddWords(SceneObject& parent, std::string words, float size) {
  SceneObject& object = World::Current().Make("Words", &parent);
  object.MakeRect().SetSize({640, size * 1.4f});
  Text& text = object.Add<Text>();
  text.style = {.size = size, .color = {1, 1, 1, 1}, .outline = Color::Hex(0x5B3A5E), .stroke = 4, .drop = 3};
  text.SetText(std::move(words));
  return text;
}

class BackKey : public Component {
 public:
  void Tick() override {
    if (Input::Current().WentUp(Key::Back)) LifeCycle::Current().Quit();
  }
};

void MakeScene() {
  World& world = World::Current();
  world.Make("Camera").Add<Camera>();
  SceneObject& screen = world.Make("Screen");
  screen.Add<Canvas>();
  screen.Add<BackKey>();
  AddPicture(screen, "page_sky", {}, screen.GetRect().Size());
  SceneObject& words = AddWords(screen, "Hello, garden!", 72).Object();
  words.GetRect().SetAnchoredPosition({0, 300});
  float x = -200;
  for (const char* friendly : {"coin_1", "icon_heart", "icon_gift"}) {
    SceneObject& object = AddPicture(screen, friendly, {x, 60}, {});
    ScaleTo(&object, 1.08f, 0.7f).Eased(Ease::InOutSine).Looped(-1, Loop::SwingBack);
    x += 200;
  }
  SceneObject& button = AddPicture(screen, "btn_green", {0, -240}, {360, 120});
  Text& label = AddWords(button, "Press me", 44);
  button.Add<BouncingButton>().click.Add(
      [&label, presses = 0]() mutable { label.SetText(fmt::format("{} times", ++presses)); });
}

void AskBeforeQuitting() {
  static bool isAgreed = false;
  LifeCycle::Current().AddQuitGuard([] {
    if (isAgreed) return true;
    Alerts::Current().Show(
        {.title = "Quit Game?", .message = "The garden will wait for you.", .yes = "Quit", .no = "Stay"},
        [](bool quits) {
          isAgreed = quits;
          if (quits) LifeCycle::Current().Quit();
        });
    return false;
  });
}

}  // namespace

int main(int argumentCount, char** arguments) {
  Application application({
      .name = "Garden",
      .id = "garden",
      .version = "1.0.0",
      .firstScene = "Hello",
      .hooks = {{StartMoment::Subsystems, GroundFloor::StartLogs},
                {StartMoment::BeforeScene, GroundFloor::StartServices},
                {StartMoment::BeforeScene, [] { World::Current().AddScene("Hello", MakeScene); }},
                {StartMoment::AfterScene, AskBeforeQuitting}},
  });
  return application.Run(argumentCount, arguments);
}
