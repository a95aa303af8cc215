/*
 * Writes each warning, error or critical text to the log first and then offers it as well.
 */
#include "spare/logs/ZandorDebugger.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "engine/core/Log.h"
#include "foundation/TSNLogger.h"

void Zandor::Debugger::LogWarning(std::string_view message) {
  Write(LogLevel::Warning, message);
  Offer(LogLevel::Warning, std::string(message));
}

void Zandor::Debugger::LogError(std::string_view message) {
  Write(LogLevel::Error, message);
  Offer(LogLevel::Error, std::string(message));
}

void Zandor::Debugger::Critical(const std::vector<std::string>& arguments) {
  const std::string text = fmt::format("{}", fmt::join(arguments, ", "));
  Write(LogLevel::Critical, text);
  TSNLogger::OnCritical(arguments);
  // Offered as an Error although written as Critical. The stack trace is only in the offer, not in
  // the written line.
  Offer(LogLevel::Error, text + "\n" + engine::StackTrace());
}
