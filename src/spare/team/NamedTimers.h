#pragma once

#include "time/TimerManager.h"

// Keeps the countdowns under names of their own on the device, apart from the player's records.
class NamedTimers : public ITimerDataSource {
 public:
  std::optional<Timer> GetTimer(int key) override;
  void SaveTimer(int key, Timer timer) override;
  void ClearTimer(int key) override;
};
