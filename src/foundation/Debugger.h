#pragma once

#include <source_location>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/Logging.h"

// The log of the shared modules. It offers its warnings and errors as they were given, without tag or prefix, and never
// throws.
class Debugger {
 public:
  static void Verbose(std::string_view message) { Log(LogLevel::Verbose, message); }
  static void Log(std::string_view message) { Log(LogLevel::Verbose, message); }
  static void Debug(std::string_view message) { Log(LogLevel::Debug, message); }
  static void Info(std::string_view message) { Log(LogLevel::Info, message); }
  static void Warning(std::string_view message);
  static void Error(std::string_view message);
  static void Critical(const std::vector<std::string>& arguments);
  // Written only, never offered.
  static void Log(LogLevel level, std::string_view message);

  // Writes the message when the condition does not hold.
  static void Assert(bool condition, std::string_view message);
  // Always writes the message, with the place of the call.
  static void Assert(std::string_view message, std::source_location where = std::source_location::current());

  static inline logging::Listeners<LogLevel, std::string> OnSendAllowedLog;

  // The same switches as TSNLogger's.
  static void Initialize(std::function<bool()> isBlocked);
  static void SetEnableLocalLog(bool enable);
  static bool EnableLocalLog() { return enableLocalLog_; }
  static void SetCurrentLogLevel(LogLevel level) { currentLogLevel_ = level; }
  static LogLevel CurrentLogLevel() { return currentLogLevel_; }

 private:
  static void Offer(LogLevel level, const std::string& text);

  static inline bool enableLocalLog_ = false;
  static inline LogLevel currentLogLevel_ = LogLevel::Verbose;
  static inline std::function<bool()> isBlocked_;
};

// The older modules' door to it: Warning and Error stay on the device, LogWarning and LogError do not.
namespace Zandor {
class Debugger {
 public:
  static void Verbose(std::string_view message) { ::Debugger::Verbose(message); }
  static void Log(std::string_view message) { ::Debugger::Verbose(message); }
  static void Debug(std::string_view message) { ::Debugger::Debug(message); }
  static void Info(std::string_view message) { ::Debugger::Info(message); }
  static void Warning(std::string_view message) { ::Debugger::Log(LogLevel::Warning, message); }
  static void Error(std::string_view message) { ::Debugger::Log(LogLevel::Error, message); }
  static void LogWarning(std::string_view message) { ::Debugger::Warning(message); }
  static void LogError(std::string_view message) { ::Debugger::Error(message); }
  static void Assert(bool condition, std::string_view message) { ::Debugger::Assert(condition, message); }
};
}  // namespace Zandor
