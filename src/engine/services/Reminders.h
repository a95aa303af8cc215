#pragma once

#include <string>

#include "engine/core/Clock.h"

namespace engine {

struct Reminder {
  int id = 0;
  std::string title, message;
  DateTicks at = 0;  // local time
  bool hasSound = false;
};

// Notices that the device shows while the game is closed.
class Reminders {
 public:
  virtual ~Reminders() = default;
  virtual bool Register(const Reminder& reminder) = 0;
  virtual bool Cancel(int id) = 0;
  virtual bool AreAllowed() const = 0;
  virtual void OpenSettings() = 0;
};

}  // namespace engine
