/*
 * Polls the input in each tick and turns it into events, with buttonDown_ tying a release to its
 * press.
 */
#include "spare/touch/InputManager.h"

#include "engine/controls/Input.h"

void InputManager::Tick() {
  const engine::Clock& clock = World::Current().clock;
  if (clock.timeScale <= 0) return;
  const engine::Input& input = engine::Input::Current();
  const Vec2 place = input.PressPosition();
  if (input.PressBegan()) {
    buttonDown_ = true;
    onMouseDown(mousePosition_ = place);
  }
  if (buttonDown_ && input.IsPressed()) {
    onMousePress(place);
    // Stores the new place in any case, but reports a drag only when it differs.
    if (std::exchange(mousePosition_, place) != place) onMouseDrag(place);
  }
  if (input.PressEnded() && std::exchange(buttonDown_, false)) onMouseUp(place);

  // Since timeEscape_ starts at 0, a press within the first interval does not count either.
  if (!input.WentUp(engine::Key::Back) || clock.GameSeconds() - timeEscape_ <= timeEscapeInterval) return;
  timeEscape_ = clock.GameSeconds();
  onEscape();
}
