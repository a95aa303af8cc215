#pragma once

#include "time/TimerManager.h"

// Keeps the game's countdowns in the player's record.
class TimerDatasource : public ITimerDataSource {
 public:
  std::optional<Timer> GetTimer(int key) override;
  void SaveTimer(int key, Timer timer) override;
  void ClearTimer(int key) override;
};
