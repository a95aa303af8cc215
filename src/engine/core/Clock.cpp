/*
 * Keeps game time, unscaled time, real time and the date. Until GoLive they all follow from the
 * lengths of the frames; afterwards Real and Utc read the machine's clocks, while game and
 * unscaled time still move only with the frames.
 */
#include "engine/core/Clock.h"

#include <algorithm>
#include <ctime>
#include <utility>

namespace engine {

static constexpr double longestGameFrame = 1.0 / 3;

// The usual steady clock stops while the machine sleeps; this one does not.
static double BootSeconds() {
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

static DateTicks SystemUtc() {
  timespec now{};
  clock_gettime(CLOCK_REALTIME, &now);
  return yearOneToEpoch + now.tv_sec * ticksPerSecond + now.tv_nsec / 100;
}

void Clock::Advance(double gameSeconds, double realSeconds) {
  ++frame_;
  const Microseconds before = game_, unscaledBefore = unscaled_;
  scaledSum_ += gameSeconds * timeScale;
  unscaledSum_ += realSeconds;
  game_ = ToMicroseconds(scaledSum_);
  unscaled_ = ToMicroseconds(unscaledSum_);
  // The difference of two rounded sums, so that the deltas add up to the total: steps of 1/120 s
  // give 8333, 8334 and 8333 microseconds, together 25000.
  delta_ = static_cast<float>(game_ - before) * 1e-6f;
  unscaledDelta_ = static_cast<float>(unscaled_ - unscaledBefore) * 1e-6f;
}

void Clock::GoLive() {
  liveLast_ = BootSeconds();
  // Only the first call sets the start, so Real does not fall back to zero at a later one.
  if (!live_) liveStart_ = liveLast_;
  live_ = true;
}

double Clock::TakeLive() {
  if (!live_) GoLive();
  const double now = BootSeconds();
  return now - std::exchange(liveLast_, now);
}

void Clock::AdvanceShown(double seconds) { Advance(std::min(seconds, longestGameFrame), seconds); }

void Clock::AdvanceSteadily() {
  constexpr Microseconds frame = 16'667;
  ++frame_;
  game_ += frame;
  unscaled_ += frame;
  scaledSum_ = static_cast<double>(game_) * 1e-6;
  unscaledSum_ = static_cast<double>(unscaled_) * 1e-6;
  delta_ = unscaledDelta_ = static_cast<float>(frame) * 1e-6f;
}

void Clock::Pass(double seconds) {
  ++frame_;
  if (!live_) passed_ += seconds;
}

double Clock::Real() const { return live_ ? BootSeconds() - liveStart_ : unscaledSum_ + passed_; }

DateTicks Clock::Utc() const {
  if (live_) return SystemUtc() + utcOffset_;
  return yearOneToEpoch + utcOffset_ + (unscaled_ + ToMicroseconds(passed_)) * 10;
}

// Utc already contains the old offset, hence the sum: at 105 with an offset of 5, setting 200 adds
// 95 and makes the offset 100.
void Clock::SetUtc(DateTicks now) { utcOffset_ += now - Utc(); }

}  // namespace engine
