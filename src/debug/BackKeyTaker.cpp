/*
 * Gives the back key to the taker that was enabled last: each one listens while enabled, but only
 * the one at the end of the list takes the key, and not while the player is typing.
 */
#include "debug/BackKeyTaker.h"

#include "engine/controls/Input.h"

namespace {

// The latest is the last.
struct Showing {
  std::vector<Ref<BackKeyTaker>> takers;
};

}  // namespace

// Before the game's frame.
void BackKeyTaker::Enabled() {
  World::Current().Own<Showing>().takers.push_back(this);
  listening_ = World::Current().arrives.Add(Ref(this), std::function<void()>([this] { TakeKey(); }));
}

void BackKeyTaker::Disabled() {
  std::erase(World::Current().Own<Showing>().takers, Ref(this));
  World::Current().arrives.Remove(listening_);
}

void BackKeyTaker::TakeKey() {
  engine::Input& input = engine::Input::Current();
  if (input.IsTyping() || !(World::Current().Own<Showing>().takers.back() == Ref(this))) return;
  // Read first, because the key is taken on the next line whether or not it went up.
  const bool isPressed = input.WentUp(engine::Key::Back);
  input.Take(engine::Key::Back);
  if (isPressed) pressed();
}
