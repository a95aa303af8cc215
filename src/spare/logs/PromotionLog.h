#pragma once

#include <functional>

#include "foundation/Assertion.h"
#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"

// The log of those who show advertisements. The program that holds them may listen in on each kind of line.
class PromotionLog {
 public:
  using Action = std::function<void(const std::string& message)>;
  static inline Action LogVerboseAction, LogWarningAction, LogErrorAction;

  static void Verbose(const std::string& message) { Write(LogVerboseAction, TSNLogger::Log, message); }
  static void Warning(const std::string& message) { Write(LogWarningAction, TSNLogger::LogWarning, message); }
  // What goes wrong with an advertisement is a warning to the game.
  static void Error(const std::string& message) { Write(LogErrorAction, TSNLogger::LogWarning, message); }
  static void Assert(bool condition, const std::string& message) { Assertion::Check(condition, message); }

 private:
  static void Write(const Action& action, void (*log)(std::string_view), const std::string& message) try {
    if (action) action(message);
    log(message);
  }
  FAILS_WITH()
};
