#pragma once

#include <cstdint>

namespace Zandor {

// A row of numbers from 0 to 32767 that its seed decides.
class MSRandom {
 public:
  // Begins with the present second.
  MSRandom();
  explicit MSRandom(std::int64_t seed) : seed_(static_cast<std::uint64_t>(seed)) {}

  int Next() {
    seed_ = seed_ * 214013 + 2531011;
    return static_cast<int>(seed_ >> 16 & 0x7FFF);
  }
  // Below `max`.
  int Next(int max) { return max == 0 ? Next() : Next() % max; }
  // From `min` up to, but not including, `max`. Equal ones leave the number as it is, counted from `min`.
  int Next(int min, int max);

 private:
  std::uint64_t seed_;
};

}  // namespace Zandor
