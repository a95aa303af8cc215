#pragma once

#include <cmath>
#include <cstdint>

namespace engine {

using Microseconds = std::int64_t;

inline Microseconds ToMicroseconds(double seconds) { return std::llround(seconds * 1e6); }

// A point in time in steps of 100 ns since the first day of year 1.
using DateTicks = std::int64_t;
constexpr DateTicks ticksPerSecond = 10'000'000;
constexpr DateTicks yearOneToEpoch = 621'355'968'000'000'000;  // the epoch is 1970

// All that the program knows of time. Game time runs in whole microseconds, so that four frames of 0.1 s end a wait
// of 0.4f, and rounds the sum, not the step, so that 120 frames of 1/120 s are one second.
class Clock {
 public:
  float timeScale = 1;
  // The game plays by itself: its frames are steady at every speed.
  bool isSteady = false;

  // A frame of exactly this length, as tests and simulations step it.
  void Advance(double seconds) { Advance(seconds, seconds); }
  // From now on time is the machine's. Called again, what passed since the last frame belongs to no frame.
  void GoLive();
  // The real seconds since it was last asked, or since time went live.
  double TakeLive();
  // A frame of the running program. Game time takes at most a third of a second of it, so that a long load does not
  // swallow an animation; the unscaled duration is the whole.
  void AdvanceShown(double seconds);
  // A sixtieth of a second for everybody, and always the same number of microseconds: whatever begins with the same
  // chance takes the same course at any time.
  void AdvanceSteadily();
  // A frame that belongs to nobody's time: only the real clock runs on, and the date.
  void Pass(double seconds);

  bool IsLive() const { return live_; }
  int Frame() const { return frame_; }
  // Game time since the start, and what this frame added to it.
  Microseconds Game() const { return game_; }
  double GameSeconds() const { return static_cast<double>(game_) * 1e-6; }
  float Delta() const { return delta_; }
  // The same without the time scale.
  Microseconds Unscaled() const { return unscaled_; }
  float UnscaledDelta() const { return unscaledDelta_; }

  // Real seconds since the start, from any thread; through pause and suspension in the running program.
  double Real() const;

  // The date, UTC. Setting it moves all later answers.
  DateTicks Utc() const;
  void SetUtc(DateTicks now);

 private:
  void Advance(double gameSeconds, double realSeconds);

  double scaledSum_ = 0, unscaledSum_ = 0, passed_ = 0;
  Microseconds game_ = 0, unscaled_ = 0;
  float delta_ = 0, unscaledDelta_ = 0;
  int frame_ = 0;
  bool live_ = false;
  double liveStart_ = 0, liveLast_ = 0;
  DateTicks utcOffset_ = 0;
};

}  // namespace engine
