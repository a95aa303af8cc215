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
  if (focused == focused_) return;
  focused_ = focused;
  focusChanged(focused);
}

// Going: focus lost, then pause. Coming back reverses the order.
void LifeCycle::SetPaused(bool paused) {
  if (paused == paused_) return;
  if (paused) SetFocused(false);
  paused_ = paused;
  pauseChanged(paused);
  if (paused)
    Preferences::Save(), Preferences::TidyUp();
  else
    SetFocused(true);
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
