/*
 * Maps progress t from 0 to 1 to eased progress, and evaluates keyed curves. Eased splits the enum
 * value into a family and a variant; InOf holds the ease-in shape of each family, from which the
 * out and in-out variants are mirrored.
 */
#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/Tween.h"

namespace engine {

static constexpr float pi = std::numbers::pi_v<float>;

static float OutBounceOf(float t) {
  constexpr float strength = 7.5625f, step = 2.75f;
  if (t < 1 / step) return strength * t * t;
  // The comma shifts t to the middle of this arc before it is squared. At t = 2 / 2.75 the shifted
  // t is 0.5 / 2.75, so the arc ends at 0.25 + 0.75 = 1.
  if (t < 2 / step) return t -= 1.5f / step, strength * t * t + 0.75f;
  if (t < 2.5f / step) return t -= 2.25f / step, strength * t * t + 0.9375f;
  return t -= 2.625f / step, strength * t * t + 0.984375f;
}

static float OutElasticOf(float t, EaseShape shape, float seconds) {
  if (t <= 0 || t >= 1) return std::clamp(t, 0.0f, 1.0f);
  const float period = shape.period > 0 && seconds > 0 ? shape.period / seconds : 0.3f;
  const float amplitude = std::max(shape.amount, 1.0f);
  // Makes the sine term -1 at t = 0, so that the curve starts at 0. An amplitude below 1 would put
  // asin out of its domain.
  const float shift = period / (2 * pi) * std::asin(1 / amplitude);
  return amplitude * std::exp2(-10 * t) * std::sin((t - shift) * 2 * pi / period) + 1;
}

static float InOf(Ease family, float t, EaseShape shape, float seconds) {
  switch (family) {
    case Ease::InSine: return 1 - std::cos(t * pi / 2);
    case Ease::InQuad: return t * t;
    case Ease::InCubic: return t * t * t;
    case Ease::InQuart: return t * t * t * t;
    case Ease::InQuint: return t * t * t * t * t;
    case Ease::InCirc: return 1 - std::sqrt(std::max(0.0f, 1 - t * t));
    case Ease::InBack: return t * t * ((shape.amount + 1) * t - shape.amount);
    case Ease::InElastic: return 1 - OutElasticOf(1 - t, shape, seconds);
    case Ease::InBounce: return 1 - OutBounceOf(1 - t);
    default: return t;
  }
}

float Eased(Ease ease, float t, EaseShape shape, float seconds) {
  if (ease == Ease::OutQuad) return t * (2 - t);
  if (ease == Ease::Linear) return t;
  // The easings stand in families of in, out and in-out.
  const int index = static_cast<int>(ease) - 1;
  // The family's first member: value 5 gives index 4, family 4 and variant 1, the out form.
  const Ease family = static_cast<Ease>(index / 3 * 3 + 1);
  switch (index % 3) {
    case 0: return InOf(family, t, shape, seconds);
    case 1: return 1 - InOf(family, 1 - t, shape, seconds);
    default:
      if (family == Ease::InBack) shape.amount *= 1.525f;
      // Each half has half the time, so an elastic period given in seconds keeps its length.
      if (t < 0.5f) return InOf(family, 2 * t, shape, seconds / 2) / 2;
      return 1 - InOf(family, 2 - 2 * t, shape, seconds / 2) / 2;
  }
}

float Curve::At(float time) const {
  if (keys.empty()) return 0;
  if (time <= keys.front().time) return keys.front().value;
  if (time >= keys.back().time) return keys.back().value;
  // Needs keys sorted by time. The checks above ensure a key on both sides, and span is above 0
  // even where times repeat.
  const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
  const Key &a = *(next - 1), &b = *next;
  const float span = b.time - a.time, t = (time - a.time) / span, u = 1 - t;
  return u * u * (1 + 2 * t) * a.value + t * t * (3 - 2 * t) * b.value +
         span * t * u * (u * a.slopeOut - t * b.slopeIn);
}

}  // namespace engine
