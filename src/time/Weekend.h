#pragma once

#include "engine/data/Date.h"

// Saturday and Sunday, by the device's calendar: the days of the weekend's offers.
class WeekendSystem {
 public:
  static bool IsWeekendDay();
  // Midnight after Sunday; on other days this moment.
  static engine::Date WeekEndTime();
};
