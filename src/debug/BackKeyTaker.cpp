#include "debug/BackKeyTaker.h"

#include "engine/controls/Input.h"

// Before the game's frame.
void BackKeyTaker::Enabled() {
  listening_ = World::Current().arrives.Add(Ref(this), std::function<void()>([this] { TakeKey(); }));
}

void BackKeyTaker::TakeKey() {
  engine::Input& input = engine::Input::Current();
  if (input.IsTyping()) return;
  const bool isPressed = input.WentUp(engine::Key::Back);
  input.Take(engine::Key::Back);
  if (isPressed) pressed();
}
