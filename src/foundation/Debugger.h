#pragma once

#include <source_location>
#include <string>
#include <string_view>

#include "foundation/Logging.h"

// Checks of what must be so in the shared modules. One that does not hold is written with its stack, and offered to
// those who carry lines off the device, or who wait for something that it may keep away. The caller goes on. All other
// lines are TSNLogger's.
class Debugger {
 public:
  // Writes the message when the condition does not hold.
  static void Assert(bool condition, std::string_view message);
  // Always writes the message, with the place of the call.
  static void Assert(std::string_view message, std::source_location where = std::source_location::current());

  static inline logging::Listeners<LogLevel, std::string> OnSendAllowedLog;

  // The same switches as TSNLogger's.
  static void Initialize(std::function<bool()> isBlocked);
  static void SetEnableLocalLog(bool enable);
  static bool EnableLocalLog() { return enableLocalLog_; }
  static void LookWhoKeepsLocalLog() { SetEnableLocalLog(isLocalLogWanted_); }
  static void SetCurrentLogLevel(LogLevel level) { currentLogLevel_ = level; }
  static LogLevel CurrentLogLevel() { return currentLogLevel_; }

 protected:
  static void Write(LogLevel level, std::string_view text);
  static void Offer(LogLevel level, const std::string& text);

 private:
  static inline bool isLocalLogWanted_ = false, enableLocalLog_ = false;
  static inline LogLevel currentLogLevel_ = LogLevel::Verbose;
  static inline std::function<bool()> isBlocked_;
};
