#pragma once

#include "foundation/Host.h"
#include "foundation/PlayerPrefs.h"
#include "platform/ApplicationEventHelper.h"

namespace analytics {

// Seconds of play from the first start on. What a kill may cost is the time since the last pause.
class PlayClock {
 public:
  explicit PlayClock(std::string key) : stored_(std::move(key)) {}
  float TotalSeconds() const { return stored_.Get() + static_cast<float>(Now() - countedUntil_); }
  void Keep() {
    stored_.Set(TotalSeconds());
    countedUntil_ = Now();
  }

 private:
  static double Now() { return static_cast<double>(World::Current().clock.Unscaled()) * 1e-6; }

  FloatPlayerPrefs stored_;
  double countedUntil_ = Now();
};

// Feeds the two counters that go by how long the game is played.
class PlayTimeCounter : public Component, public IApplicationEventListener {
 public:
  void Started() override;
  void OnApplicationPause(bool paused) override;

  // The one of the first day, which others may read.
  static PlayClock& FirstDay();
  // A minute counts one for the first ten, then each step takes a tenth longer: 28 after an hour, 62 after a day.
  static int GetPlayConversionValue(float totalSeconds);

 private:
  Routine CoCount();

  PlayClock all_{"AEO_PTIME_Accumultated"};
};

}  // namespace analytics
