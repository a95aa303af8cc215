#pragma once

#include <functional>
#include <utility>

#include "foundation/Guard.h"

namespace platform {

// Frames a scope: `start` runs at once, `end` when the guard goes, however the scope is left.
class DisposeGuard {
 public:
  DisposeGuard(const std::function<void()>& start, std::function<void()> end) : end_(std::move(end)) {
    if (start) start();
  }
  explicit DisposeGuard(std::function<void()> end) : end_(std::move(end)) {}
  DisposeGuard(const DisposeGuard&) = delete;
  ~DisposeGuard() {
    try {
      if (end_) end_();
    } catch (...) {
      LogCaught(std::source_location::current());
    }
  }

 private:
  std::function<void()> end_;
};

}  // namespace platform
using platform::DisposeGuard;
