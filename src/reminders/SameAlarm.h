#pragma once

// The notices that call the player back: to play, to full lives, to the league. They are planned whenever he leaves,
// for a phone may end a game in the background without a word, and taken back when he returns.
class SameAlarm {
 public:
  // From now on.
  static void Start();
  // All anew, or none while notices are off.
  static void RegisterAlarm();
  static void AllUnRegister();
};

// The daily spin, which nobody hands out at present.
class SameDaily {
 public:
  static bool IsDailySpinChance() { return false; }
  static bool NeedShowBanner() { return false; }
};
