/*
 * Derives the game's focus and pause from what the window and the cards report, and tells
 * listeners of changes only. The setters store a flag and call Follow. Quit is picked up by the
 * next BeginFrame, after which EndFrame counts down to the final save.
 */
#include "engine/device/LifeCycle.h"

#include "engine/core/World.h"
#include "engine/data/Preferences.h"

namespace engine {

static constexpr int framesAfterQuitting = 10;

LifeCycle& LifeCycle::Current() { return World::Current().Own<LifeCycle>(); }

LifeCycle::LifeCycle() {
  World::Current().arrives.Add([this] { BeginFrame(); });
}

void LifeCycle::SetFocused(bool focused) {
  windowHasFocus_ = focused;
  Follow();
}

void LifeCycle::SetPaused(bool paused) {
  windowIsAway_ = paused;
  windowHasFocus_ = !paused;
  Follow();
}

void LifeCycle::SetCovered(bool covered) {
  covered_ = covered;
  Follow();
}

// Going: focus lost, then pause. Coming back reverses the order.
void LifeCycle::Follow() {
  // Quitting counts as a pause, so a window that comes back does not resume the game.
  const bool paused = windowIsAway_ || covered_ || IsQuitting();
  const bool focused = windowHasFocus_ && !paused;
  const auto follow = [](bool& state, bool now, Event<bool>& changed) {
    // The state changes before the event, so listeners already read the new value.
    if (std::exchange(state, now) != now) changed(now);
  };
  if (!paused) follow(paused_, false, pauseChanged);
  follow(focused_, focused, focusChanged);
  if (!paused || paused_) return;
  follow(paused_, true, pauseChanged);
  Preferences::Save(), Preferences::TidyUp();
}

void LifeCycle::BeginFrame() {
  if (!std::exchange(quitAsked_, false) || IsQuitting()) return;
  // One more, because EndFrame of this same frame takes the first: 11 becomes 10, and ten further
  // frames bring it to 0.
  framesLeft_ = framesAfterQuitting + 1;
  if (!std::exchange(paused_, true)) pauseChanged(true);
  quitting();
}

void LifeCycle::EndFrame() {
  if (!IsQuitting() || ended_ || --framesLeft_ > 0) return;
  Preferences::Save();
  ended_ = true;
}

}  // namespace engine
