/*
 * Leads each card through its stages, one step a frame: the front one is raised and covers the
 * game through LifeCycle, later frames count the time it was seen and ask for an end, and the end
 * uncovers the game.
 */
#include "engine/device/Cards.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/device/LifeCycle.h"

namespace engine {

Cards& Cards::Current() { return World::Current().Own<Cards>(); }

Cards::Cards() : chooser([](const Card&) { return CardEnd{.button = 0}; }) {
  World::Current().touches.Add([this] { BeginFrame(); });
}

void Cards::Show(Card card, std::function<void(CardEnd)> onEnd, std::function<void()> onUp) {
  waiting_.push_back({std::move(card), std::move(onEnd), std::move(onUp)});
}

// A card must be waiting. `seen_` belongs to the front one and starts again at 0 when it is
// raised.
double Cards::SecondsLeft() const { return std::max(0.0, waiting_.front().card.seconds - seen_); }

std::optional<CardEnd> Cards::End() const {
  if (chooser) return chooser(waiting_.front().card);
  if (!choice_) return {};
  return CardEnd{.button = *choice_, .wasOver = SecondsLeft() == 0};
}

void Cards::BeginFrame() {
  constexpr double longestFrame = 0.5;  // a longer one was none: nobody draws behind a window that is away
  // The clock is read even without a card, so the wait before one is not counted as seen.
  const double now = World::Current().clock.Real(),
               passed = std::min(now - std::exchange(lastFrame_, now), longestFrame);
  if (waiting_.empty()) return;
  if (!isUp_) {
    isUp_ = true;
    seen_ = 0;
    choice_.reset();
    LifeCycle::Current().SetCovered(true);
    if (waiting_.front().onUp) waiting_.front().onUp();
    return;
  }
  if (LifeCycle::Current().IsCovered()) seen_ += passed;
  const std::optional<CardEnd> end = End();
  if (!end) return;
  // onEnd is moved into the posted call, because pop_front destroys the request.
  World::Current().Post([onEnd = std::move(waiting_.front().onEnd), end = *end] {
    if (onEnd) onEnd(end);
  });
  waiting_.pop_front();
  isUp_ = false;
  LifeCycle::Current().SetCovered(false);
}

}  // namespace engine
