#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/data/Date.h"

// A count that begins anew with each day, as it is stored: "2026-12-23|3".
class DayCount {
 public:
  static std::string Text(int count, const engine::Date& today);
  // Nothing for another day's, or when it cannot be read.
  static std::optional<int> Read(std::string_view stored, const engine::Date& today);

  // One in the player's preferences. Whatever cannot be read counts for nothing.
  DayCount(std::string key, const engine::Date& today) : key_(std::move(key)), today_(today) {}

  int Get() const;
  // Gives the new count.
  int Raise() const;

 private:
  std::string key_;
  engine::Date today_;
};
