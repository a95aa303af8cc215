/*
 * Turns points into a line that is sampled by the share of its length, and shapes a fading swing.
 * Begin must run before At, because it fills the table of summed lengths that At searches.
 */
#include "engine/core/Way.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

static std::vector<Vec3> Smoothed(const std::vector<Vec3>& points) {
  constexpr int pieces = 12;
  std::vector<Vec3> smooth{points.front()};
  for (std::size_t i = 0; i + 1 < points.size(); ++i) {
    const Vec3 b = points[i], c = points[i + 1];
    const Vec3 a = i > 0 ? points[i - 1] : b * 2 - c, d = i + 2 < points.size() ? points[i + 2] : c * 2 - b;
    for (int piece = 1; piece <= pieces; ++piece) {
      const float t = static_cast<float>(piece) / pieces;
      // At t = 1 all but c cancels out, so the line meets each given point.
      smooth.push_back(
          (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) * 0.5f);
    }
  }
  return smooth;
}

void Way::Begin(Vec3 here) {
  points_.insert(points_.begin(), here);
  if (kind_ == PathKind::CatmullRom && points_.size() > 2) points_ = Smoothed(points_);
  lengths_.assign(1, 0);
  for (std::size_t i = 1; i < points_.size(); ++i)
    lengths_.push_back(lengths_.back() + (points_[i] - points_[i - 1]).Length());
}

Vec3 Way::At(float share) const {
  if (share >= 1 || Length() <= 0) return points_.back();
  const float walked = std::max(0.0f, share) * Length();
  // `next` stays between 1 and the last index: with lengths 0, 3, 7 and 5 walked it is 2, and part
  // is 0.5.
  const auto next = std::upper_bound(lengths_.begin() + 1, lengths_.end() - 1, walked) - lengths_.begin();
  const float leg = lengths_[next] - lengths_[next - 1];
  const float part = leg > 0 ? (walked - lengths_[next - 1]) / leg : 0;
  return points_[next - 1] + (points_[next] - points_[next - 1]) * part;
}

float Punch::At(float t) const {
  if (t >= 1) return 0;
  // With vibrato 10 the first peak, at t = 0.05, is 0.95.
  const float wave = std::sin(t * static_cast<float>(vibrato) * std::numbers::pi_v<float>) * (1 - t);
  return wave < 0 ? wave * elasticity : wave;
}

}  // namespace engine
