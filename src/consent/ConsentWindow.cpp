/*
 * Builds a consent window on its own overlay canvas, feeds it the back key and takes the whole
 * canvas away when it closes.
 */
#include "consent/ConsentWindow.h"

#include <stdexcept>

#include "engine/controls/Button.h"
#include "engine/controls/Input.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/LayoutBox.h"
#include "engine/ui/Templates.h"

using engine::Templates;

static constexpr int aboveLock = 20'000;

Ref<SceneObject> ConsentWindow::Make(const char* name) {
  // Tested before anything is made, so a wrong name leaves no empty canvas behind.
  if (!Templates::Exists(name)) throw std::runtime_error(std::string("there is no window ") + name);
  SceneObject& stand = World::Current().Make("ConsentCanvas");
  engine::Canvas& canvas = stand.Add<engine::Canvas>();
  canvas.kind = engine::CanvasKind::Overlay;
  canvas.sortingOrder = aboveLock;
  const Ref<SceneObject> dim = Templates::Make("Dim", &stand), made = Templates::Make(name, &stand);
  const Ref<ConsentWindow> window = made->Get<ConsentWindow>();
  dim->Get<engine::Button>()->click.Add(window, &ConsentWindow::OnClickDim);
  engine::Layout::Run();
  window->Enter({});
  window->StartEnterAnimation({});
  return made;
}

void ConsentWindow::UpdateTick() {
  bool isForThoseBelow = false;
  if (engine::Input::Current().WentUp(engine::Key::Back)) OnBackButton(isForThoseBelow);
}

void ConsentWindow::Close(std::function<void()> then) {
  // The first call wins; the `then` of a later one is dropped.
  if (std::exchange(isClosing_, true)) return;
  Leave();
  // The canvas is held as a Ref and tested, since it may be gone before the animation ends.
  // Destroying it comes first, so `then` can open another window.
  StartExitAnimation([then = std::move(then), canvas = Ref(Object().Parent())] {
    if (canvas) World::Current().Destroy(*canvas);
    then();
  });
}
