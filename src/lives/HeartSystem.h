#pragma once

#include <string>

#include "engine/data/Date.h"
#include "foundation/SingletonBehaviour.h"

// The player's lives. One comes back every half hour until there are five; whoever has more keeps them. A lost level
// costs one, and so does a level that the program left open when it last ended. While the countdown InfiniteHeart runs,
// lives are neither counted nor spent.
class HeartSystem : public SingletonBehaviour<HeartSystem> {
 public:
  static constexpr int ChargeMinutesTime = 30, MaxCount = 5;

  // After each life that came back, with 1.
  static Event<int>& heartChargedCallback();

  static bool IsInfinite();
  // A lost level does, unless lives were unlimited when it began or are so at its end.
  static bool CostsLife(bool wereInfinite) { return !wereInfinite && !IsInfinite(); }
  // For one more try.
  static bool HasLife();
  static bool IsMax();
  // The same with the life that the level in play may still cost.
  static bool IsAlarmMax();

  // For counters: "4" and "12:30" to the next one, "5" and "Full", "--" and "01:59:59" while lives are infinite.
  static std::string GetHeartCount();
  static std::string GetHeartTime();
  // When all are back, by the device's clock.
  static engine::Date GetHeartFullTime();

  // A level begun with all lives notes its beginning, since the next life counts from there should it be left open.
  static void SetPlayHeartTime();
  static void ResetPlayHeartTime();

  void Started() override;
  void Tick() override;

 private:
  static void PayForOpenLevel();
  static void Refill();

  int framesWaited_ = 0;  // for the server's clock
};
