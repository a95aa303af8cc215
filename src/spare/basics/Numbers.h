#pragma once

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/data/Text.h"

namespace utility {

// Within [min, max]. Where min is above max, whatever is below min gives min and all else max.
template <class T>
T Clamp(T value, T min, T max) {
  return value < min ? min : max < value ? max : value;
}
template <class T>
T ClampMin(T value, T min) {
  return std::max(value, min);
}
template <class T>
T ClampMax(T value, T max) {
  return std::min(value, max);
}
// Both ends included.
template <class T>
bool IsIn(T value, T min, T max) {
  return !(value < min) && !(max < value);
}

// Halves go to the even neighbour.
using engine::RoundToInt;

// Equal but for what calculating with them may have lost.
inline bool Approximately(float a, float b) {
  const float tolerance =
      std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * std::numeric_limits<float>::denorm_min());
  return std::abs(b - a) < tolerance;
}

}  // namespace utility
