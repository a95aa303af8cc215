#pragma once

#include <functional>
#include <optional>

#include "engine/data/Date.h"
#include "foundation/Host.h"

// What the rules of rewards ask of rooms above them. The start fills it; what is missing answers that there is nothing.
struct RewardSources {
  // The player is of the three grades that buy most.
  std::function<bool()> isGoodCustomer = [] { return false; };

  // The champions league's present season, UTC, for those who are far enough.
  struct League {
    engine::Date start;
    std::optional<engine::Date> end;  // of the table in which the player stands
  };
  std::function<std::optional<League>()> league = [] { return std::nullopt; };

  static RewardSources& Current() { return World::Current().Own<RewardSources>(); }
};
