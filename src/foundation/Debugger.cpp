/*
 * Gives a failed check its stack and sends it two ways: to the local log if the level allows, and
 * to the listeners if nothing blocks them. The two ways do not depend on each other.
 */
#include "foundation/Debugger.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>

#include "engine/core/Log.h"

void Debugger::Assert(bool condition, std::string_view message) {
  if (condition) return;
  std::string text(message);
  // Done before the stack is appended, so only the message loses its spaces: "no entry" becomes
  // "[WARNING]_no_entry".
  std::ranges::replace(text, ' ', '_');
  text = fmt::format("[WARNING]_{}\n{}", text, engine::StackTrace());
  Write(LogLevel::Assert, text);
  Offer(LogLevel::Assert, text);
}

void Debugger::Assert(std::string_view message, std::source_location where) {
  return Assert(false, fmt::format("{}.{}(L:{}) {}", std::filesystem::path(where.file_name()).stem().string(),
                                   where.function_name(), where.line(), message));
}

void Debugger::Write(LogLevel level, std::string_view text) {
  if (currentLogLevel_ <= level) logging::Write(level, logging::ThreadTag().append(text));
}

void Debugger::Offer(LogLevel level, const std::string& text) {
  // Until Initialize has given a function to ask, nothing is offered.
  if (isBlocked_ && !isBlocked_()) OnSendAllowedLog(level, text);
}

void Debugger::Initialize(std::function<bool()> isBlocked) {
  isBlocked_ = std::move(isBlocked);
  LookWhoKeepsLocalLog();
}

void Debugger::SetEnableLocalLog(bool enable) {
  isLocalLogWanted_ = enable;
  enableLocalLog_ = enable || logging::KeepsLocalLog();
  // Replaces whatever SetCurrentLogLevel chose before.
  currentLogLevel_ = enableLocalLog_ ? LogLevel::Verbose : LogLevel::Silent;
}
