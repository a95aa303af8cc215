#include "engine/device/LifeCycle.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/data/Preferences.h"

namespace engine {

static constexpr int framesAfterQuitting = 10;

LifeCycle& LifeCycle::Current() { return World::Current().Own<LifeCycle>(); }

LifeCycle::LifeCycle() {
  World::Current().arrives.Add([this] { BeginFrame(); });
}

int LifeCycle::AddQuitGuard(std::function<bool()> mayQuit) {
  guards_.push_back({++lastNumber_, std::move(mayQuit)});
  return lastNumber_;
}

void LifeCycle::RemoveQuitGuard(int number) {
  std::erase_if(guards_, [&](const Guard& guard) { return guard.number == number; });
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
  const bool paused = windowIsAway_ || covered_ || IsQuitting();
  const bool focused = windowHasFocus_ && !paused;
  const auto follow = [](bool& state, bool now, Event<bool>& changed) {
    if (std::exchange(state, now) != now) changed(now);
  };
  if (!paused) follow(paused_, false, pauseChanged);
  follow(focused_, focused, focusChanged);
  if (!paused || paused_) return;
  follow(paused_, true, pauseChanged);
  Preferences::Save(), Preferences::TidyUp();
}

// In order, up to the first that refuses; one that fails has no objection.
bool LifeCycle::MayQuit() {
  for (const Guard& guard : std::vector(guards_)) try {
      if (!guard.mayQuit()) return false;
    } catch (...) {
      LogCaught(std::source_location::current());
    }
  return true;
}

void LifeCycle::BeginFrame() {
  if (!std::exchange(quitAsked_, false) || IsQuitting() || !(terminated_ || MayQuit())) return;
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
