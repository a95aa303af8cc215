/*
 * Draws normally distributed numbers with the Box-Muller transform, from two uniform ones each.
 */
#include "utilities/Chances.h"

#include <cmath>
#include <numbers>

namespace utility {

double GaussianRandom::Next(double mean, double stdDeviation) {
  engine::Random& random = World::Current().random;
  const double a = 1 - random.Value(), b = 1 - random.Value();  // never 0
  return mean + stdDeviation * std::sqrt(-2 * std::log(a)) * std::sin(2 * std::numbers::pi * b);
}

double GaussianRandom::NextClamped(double mean, double stdDeviation, double min, double max) {
  // The limit on tries ends the search even for an empty range; the mean then returned may lie
  // outside it.
  for (int i = 0; i < 500; ++i)
    if (const double number = Next(mean, stdDeviation); min < number && number < max) return number;
  return mean;
}

}  // namespace utility
