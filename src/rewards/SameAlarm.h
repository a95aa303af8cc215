#pragma once

// The notices that call the player back: to play, to full lives, to the league. They are planned anew each time that
// the game ends, and when the player switches notices on.
class SameAlarm {
 public:
  // All anew, or none while notices are off.
  static void RegisterAlarm();
  static void AllUnRegister();
};

// The daily spin, which nobody hands out at present.
class SameDaily {
 public:
  static constexpr int unLockLevel = 25;
  static bool IsDailySpinChance() { return false; }
  static bool NeedShowBanner() { return false; }
};
