#include "foundation/Debugger.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <filesystem>

#include "engine/core/Log.h"
#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"

void Debugger::Log(LogLevel level, std::string_view message) {
  if (currentLogLevel_ <= level) logging::Write(level, logging::ThreadTag().append(message));
}

void Debugger::Warning(std::string_view message) {
  Log(LogLevel::Warning, message);
  Offer(LogLevel::Warning, std::string(message));
}

void Debugger::Error(std::string_view message) {
  Log(LogLevel::Error, message);
  Offer(LogLevel::Error, std::string(message));
}

void Debugger::Critical(const std::vector<std::string>& arguments) {
  const std::string text = fmt::format("{}", fmt::join(arguments, ", "));
  Log(LogLevel::Critical, text);
  TSNLogger::OnCritical(arguments);
  Offer(LogLevel::Error, text + "\n" + engine::StackTrace());
}

void Debugger::Assert(bool condition, std::string_view message) {
  if (condition) return;
  std::string text(message);
  std::ranges::replace(text, ' ', '_');
  text = fmt::format("[WARNING]_{}\n{}", text, engine::StackTrace());
  Log(LogLevel::Assert, text);
  Offer(LogLevel::Assert, text);
}

void Debugger::Assert(std::string_view message, std::source_location where) {
  return Assert(false, fmt::format("{}.{}(L:{}) {}", std::filesystem::path(where.file_name()).stem().string(),
                                   where.function_name(), where.line(), message));
}

void Debugger::Offer(LogLevel level, const std::string& text) {
  if (isBlocked_ && !isBlocked_()) OnSendAllowedLog(level, text);
}

void Debugger::Initialize(std::function<bool()> isBlocked) {
  isBlocked_ = std::move(isBlocked);
  SetEnableLocalLog(enableLocalLog_);
}

void Debugger::SetEnableLocalLog(bool enable) {
  enableLocalLog_ = enable || logging::KeepsLocalLog();
  currentLogLevel_ = enableLocalLog_ ? LogLevel::Verbose : LogLevel::Silent;
}
