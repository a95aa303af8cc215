/*
 * Formats log lines and sends them along two independent ways: into the local log when the current
 * level admits them, and, for warnings and worse, to the listeners when MayOffer agrees. Plain
 * errors and critical messages share WriteError, which adds the thread tag and a stack trace.
 */
#include "foundation/TSNLogger.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "engine/core/Log.h"

void TSNLogger::Log(std::string_view message) {
  if (currentLogLevel_ <= LogLevel::Log) logging::Write(LogLevel::Log, logging::ThreadTag().append(message));
}

void TSNLogger::LogWarning(std::string_view message) {
  const std::string text = fmt::format("{}[WARNING]_{}\n", logging::ThreadTag(), message);
  if (currentLogLevel_ <= LogLevel::Warning) logging::Write(LogLevel::Warning, text);
  if (MayOffer()) OnSendAllowedLog(LogLevel::Warning, text);
}

void TSNLogger::LogError(std::string_view message) { WriteError(fmt::format("[ERROR]_{}", message), OnSendAllowedLog); }

void TSNLogger::LogError(const std::exception& exception, std::string_view text) {
  // A given text takes the place of what() in the line; the listeners still receive the exception
  // itself.
  const std::string line = logging::ThreadTag().append(text.empty() ? exception.what() : text);
  if (currentLogLevel_ <= LogLevel::Error) logging::Write(LogLevel::Error, line);
  if (MayOffer()) OnSendAllowedLogWithException(LogLevel::Error, line, exception);
}

void TSNLogger::Critical(const std::vector<std::string>& arguments) {
  // These listeners get the raw arguments ahead of both checks, so neither the level nor MayOffer
  // holds them back.
  OnCritical(arguments);
  WriteError(fmt::format("[CRITICAL]_{}", fmt::join(arguments, ", ")), OnSendAllowedLog);
}

void TSNLogger::Critical(const std::exception& exception, const std::vector<std::string>& arguments) {
  OnCritical(arguments);
  WriteError(fmt::format("[CRITICAL]_{}", fmt::join(arguments, ", ")), OnSendAllowedLogWithException, exception);
}

template <class Listeners, class... Exception>
void TSNLogger::WriteError(const std::string& message, const Listeners& listeners, const Exception&... exception) {
  const bool isWritten = currentLogLevel_ <= LogLevel::Error;
  const bool isOffered = MayOffer();
  if (!isWritten && !isOffered) return;  // a stack trace is dear
  const std::string text = fmt::format("{}{}\n{}", logging::ThreadTag(), message, engine::StackTrace());
  if (isWritten) logging::Write(LogLevel::Error, text);
  if (isOffered) listeners(LogLevel::Error, text, exception...);
}

void TSNLogger::Initialize(std::function<bool()> isBlocked) {
  isBlocked_ = std::move(isBlocked);
  engine::WarnThrough(LogWarning);
  // Applies the stored wish again, so that the level leaves its initial Verbose for Log or Silent.
  LookWhoKeepsLocalLog();
}

void TSNLogger::SetEnableLocalLog(bool enable) {
  isLocalLogWanted_ = enable;
  enableLocalLog_ = enable || logging::KeepsLocalLog();
  engine::Log::SetEnabled(enableLocalLog_);
  // Replaces whatever SetCurrentLogLevel chose before, so a special level has to be set after this
  // call.
  currentLogLevel_ = enableLocalLog_ ? LogLevel::Log : LogLevel::Silent;
}

bool TSNLogger::MayOffer() { return isBlocked_ && !isBlocked_(); }
