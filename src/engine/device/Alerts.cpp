/*
 * Keeps alerts in a queue and, at most once a frame, takes an answer for the front one, from the
 * answerer if one is set and otherwise from the player's stored choice.
 */
#include "engine/device/Alerts.h"

#include "engine/core/World.h"

namespace engine {

Alerts& Alerts::Current() { return World::Current().Own<Alerts>(); }

Alerts::Alerts() : answerer([](const Alert&) { return true; }) {
  World::Current().arrives.Add([this] { BeginFrame(); });
}

void Alerts::Show(Alert alert, std::function<void(bool)> onAnswer) {
  waiting_.push_back({std::move(alert), std::move(onAnswer), World::Current().clock.Frame()});
}

void Alerts::Answer(bool yes) { answer_ = yes; }

void Alerts::BeginFrame() {
  // Taken even when nothing waits, so that a choice is not left for a later alert.
  const std::optional<bool> chosen = std::exchange(answer_, {});
  if (waiting_.empty() || waiting_.front().askedAt == World::Current().clock.Frame()) return;
  const std::optional<bool> answer = answerer ? answerer(waiting_.front().alert) : chosen;
  if (!answer) return;
  // It leaves the queue first, so that onAnswer finds the next alert in front.
  const Request answered = std::move(waiting_.front());
  waiting_.pop_front();
  ++answered_;
  if (!answered.onAnswer) return;
  try {
    answered.onAnswer(*answer);
  } catch (...) {
    LogCaught(std::source_location::current());
  }
}

}  // namespace engine
