#pragma once

#include <utility>

// Counts in for as long as it lives. A routine that has one lets go of it however it ends: at its last line, by a
// failure, or when it is stopped.
class Hold {
 public:
  explicit Hold(int& holders) : holders_(&holders) { ++holders; }
  Hold(Hold&& other) noexcept : holders_(std::exchange(other.holders_, nullptr)) {}
  Hold& operator=(Hold&&) = delete;
  ~Hold() {
    if (holders_) --*holders_;
  }

 private:
  int* holders_;
};
