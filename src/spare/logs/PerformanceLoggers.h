#pragma once

#include <string>

#include "foundation/Host.h"
#include "platform/ApplicationEventHelper.h"

namespace CommonLog {

// Tells when the player comes to a page and leaves it, and how smoothly it ran.
class PerformanceInfoLogger {
 public:
  // The player is there.
  explicit PerformanceInfoLogger(std::string where);
  void Enter();
  void Leave();

 private:
  void Send(const char* timing, const std::string& elapsed, const std::string& fps) const;

  std::string where_;
  bool isThere_ = false;
  double enteredAt_ = 0;
  int firstFrame_ = 0;
};

// Tells every ten seconds how smoothly a level runs, for as long as this component lives.
class PerformanceInfoPlayLogger : public Component {
 public:
  int moveCount = 0;
  void Started() override { CoLog(); }

 private:
  Routine CoLog();
};

// Tells once how long the program took from its start until SendLog, if nothing interrupted it.
class LoadingTimeLogger : public IApplicationEventListener {
 public:
  LoadingTimeLogger();
  void SendLog();
  void OnApplicationPause(bool isPaused) override { isOver_ |= isPaused; }

 private:
  bool isOver_ = false;
};

}  // namespace CommonLog
