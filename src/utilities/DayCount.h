#pragma once

#include <string>

#include "engine/data/Date.h"

// A count in the player's preferences that begins anew with each day: "2026-12-23|3". Whatever cannot be read counts
// for nothing.
class DayCount {
 public:
  DayCount(std::string key, const engine::Date& today) : key_(std::move(key)), day_(today.Text("yyyy-MM-dd") + "|") {}

  int Get() const;
  // Gives the new count.
  int Raise() const;

 private:
  std::string key_, day_;
};
