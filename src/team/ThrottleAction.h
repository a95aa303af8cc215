#pragma once

#include <optional>
#include <tuple>

#include "foundation/Host.h"

// An event for what comes in bursts: its listeners hear once, a moment later, with the last values. Each further raise
// shortens what is left of that moment.
template <class... T>
class ThrottleAction : public Event<T...> {
 public:
  using LivesLong = void;  // those that raise it live as long as the world

  explicit ThrottleAction(float delaySeconds = 0.1f) : delay_(delaySeconds) {}

  // What is passed by reference must still be there when the listeners hear of it.
  void ThrottleInvoke(T... values) {
    values_.emplace(values...);
    const double now = World::Current().clock.Real();
    if (isPending_) {
      if (due_ > now) due_ = now + (due_ - now) * 0.8;
      return;
    }
    due_ = now + delay_;
    Deliver().Forget();
  }

 private:
  Task<> Deliver() {
    isPending_ = true;
    co_await Until([this] { return World::Current().clock.Real() >= due_; });
    std::apply(*this, *values_);
    isPending_ = false;
  }

  const float delay_;
  double due_ = 0;
  bool isPending_ = false;
  std::optional<std::tuple<T...>> values_;
};
