#include "engine/device/Cards.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/device/LifeCycle.h"

namespace engine {

Cards& Cards::Current() { return World::Current().Own<Cards>(); }

Cards::Cards() : chooser([](const Card&) { return CardEnd{.button = 0}; }) {
  World::Current().touches.Add([this] { BeginFrame(); });
}

void Cards::Show(Card card, std::function<void(CardEnd)> onEnd) {
  waiting_.push_back({std::move(card), std::move(onEnd)});
}

double Cards::SecondsLeft() const {
  return std::max(0.0, waiting_.front().card.seconds - (World::Current().clock.Real() - since_));
}

std::optional<CardEnd> Cards::End() const {
  if (chooser) return chooser(waiting_.front().card);
  if (!choice_) return {};
  return CardEnd{.button = *choice_, .wasOver = SecondsLeft() == 0};
}

void Cards::BeginFrame() {
  if (waiting_.empty()) return;
  if (!isUp_) {
    isUp_ = true;
    since_ = World::Current().clock.Real();
    choice_.reset();
    return LifeCycle::Current().SetCovered(true);
  }
  const std::optional<CardEnd> end = End();
  if (!end) return;
  World::Current().Post([onEnd = std::move(waiting_.front().onEnd), end = *end] {
    if (onEnd) onEnd(end);
  });
  waiting_.pop_front();
  isUp_ = false;
  LifeCycle::Current().SetCovered(false);
}

}  // namespace engine
