#pragma once

#include <cstdint>
#include <random>

namespace engine {

// Repeatable randomness: one seed, one row of numbers, on every machine. World::random serves the game; whoever needs
// a row of its own makes another.
class Random {
 public:
  explicit Random(std::uint32_t seed = 1) : bits_(seed) {}
  void Seed(std::uint32_t seed) { bits_.seed(seed); }

  // From `from` up to, but not including, `to`; an empty range gives `from`.
  int Range(int from, int to) {
    if (to <= from) return from;
    const auto count = static_cast<std::uint64_t>(static_cast<std::int64_t>(to) - from);
    return static_cast<int>(from + static_cast<std::int64_t>(bits_() * count >> 32));
  }
  float Range(float from, float to) { return from + (to - from) * Value(); }
  // From 0 up to, but not including, 1.
  float Value() { return static_cast<float>(bits_() >> 8) * 0x1p-24f; }

  // As a source for the standard library's algorithms.
  using result_type = std::uint32_t;
  static constexpr result_type min() { return 0; }
  static constexpr result_type max() { return UINT32_MAX; }
  result_type operator()() { return static_cast<result_type>(bits_()); }

 private:
  std::mt19937 bits_;
};

}  // namespace engine
