#pragma once

#include <concepts>
#include <exception>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/Logging.h"

// The game's log. Lines may come from any thread. What is written here depends on the level; warnings and errors are
// offered to those who carry them off the device at every level, as soon as the player's consent allows it.
class TSNLogger {
 public:
  static void Log(std::string_view message);
  // A function that makes the line. It runs only when somebody reads it.
  template <std::invocable Message>
  static void Log(const Message& message) {
    if (currentLogLevel_ <= LogLevel::Log) Log(std::string_view(message()));
  }
  static void LogWarning(std::string_view message);
  static void LogError(std::string_view message);
  // `text` says more than the exception's own words, such as the operation that it ended.
  static void LogError(const std::exception& exception, std::string_view text = {});
  // What must reach us: it also goes out by itself, without the crash reporter.
  static void Critical(const std::vector<std::string>& arguments);
  static void Critical(const std::exception& exception, const std::vector<std::string>& arguments = {});

  // ---- off the device ----

  static inline logging::Listeners<LogLevel, std::string> OnSendAllowedLog;
  static inline logging::Listeners<LogLevel, std::string, std::exception> OnSendAllowedLogWithException;
  static inline logging::Listeners<std::vector<std::string>> OnCritical;

  // Start-up says who knows whether lines may leave the device. Until then none does. What the host layer catches, in
  // tasks, ticks and clicks, comes here from now on.
  static void Initialize(std::function<bool()> isBlocked);

  // ---- here ----

  // Switches the host layer's own log as well.
  static void SetEnableLocalLog(bool enable);
  static bool EnableLocalLog() { return enableLocalLog_; }
  static void LookWhoKeepsLocalLog() { SetEnableLocalLog(isLocalLogWanted_); }
  static void SetCurrentLogLevel(LogLevel level) { currentLogLevel_ = level; }
  static LogLevel CurrentLogLevel() { return currentLogLevel_; }

 private:
  template <class Listeners, class... Exception>
  static void WriteError(const std::string& message, const Listeners& listeners, const Exception&... exception);
  static bool MayOffer();

  static inline bool isLocalLogWanted_ = false, enableLocalLog_ = false;
  static inline LogLevel currentLogLevel_ = LogLevel::Verbose;
  static inline std::function<bool()> isBlocked_;
};
