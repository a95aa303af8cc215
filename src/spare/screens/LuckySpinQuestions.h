#pragma once

#include "reminders/SameAlarm.h"

// Tells that the wheel can be turned, and answers whether the player wants to.
struct LuckySpinNoticeQuestion {
  using Answer = bool;
  const char* screen = "LuckySpinNoticePopup";
};

// The wheel: with the day's free turn, or for coins.
struct LuckySpinQuestion {
  const char* screen = "LuckySpinPopup";
  bool isFree = SameDaily::IsDailySpinChance();
};
