#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "foundation/Debugger.h"

// The log of the older modules. It offers its warnings and errors as they were given, without tag or prefix.
namespace Zandor {
class Debugger : public ::Debugger {
 public:
  static void Verbose(std::string_view message) { Log(LogLevel::Verbose, message); }
  static void Log(std::string_view message) { Log(LogLevel::Verbose, message); }
  static void Debug(std::string_view message) { Log(LogLevel::Debug, message); }
  static void Info(std::string_view message) { Log(LogLevel::Info, message); }
  // Written only, never offered.
  static void Warning(std::string_view message) { Log(LogLevel::Warning, message); }
  static void Error(std::string_view message) { Log(LogLevel::Error, message); }
  static void Log(LogLevel level, std::string_view message) { Write(level, message); }

  static void LogWarning(std::string_view message);
  static void LogError(std::string_view message);
  static void Critical(const std::vector<std::string>& arguments);
};
}  // namespace Zandor
