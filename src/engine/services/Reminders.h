#pragma once

#include <boost/describe.hpp>
#include <functional>
#include <string>

#include "engine/core/Clock.h"

namespace engine {

struct Reminder {
  int id = 0;
  std::string title, message;
  DateTicks at = 0;  // local time
  bool hasSound = false;
};
BOOST_DESCRIBE_STRUCT(Reminder, (), (id, title, message, at, hasSound))

// Notices that the device shows while the game is closed.
class Reminders {
 public:
  virtual ~Reminders() = default;
  virtual bool Register(const Reminder& reminder) = 0;
  virtual bool Cancel(int id) = 0;

  // What the player has told the device. It asks once; later only its own settings can change it.
  enum class Permission { NotAsked, Allowed, Refused };
  BOOST_DESCRIBE_NESTED_ENUM(Permission, NotAsked, Allowed, Refused)
  virtual Permission Allowed() const = 0;
  virtual void Ask(std::function<void(bool isAllowed)> onAnswer) = 0;
  virtual void OpenSettings() = 0;
};

}  // namespace engine
