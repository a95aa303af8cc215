/*
 * Holds what both loggers share: level names, the tag that begins a line, the way into the
 * engine's log, and the marks that keep listeners from being told of their own lines.
 */
#include "foundation/Logging.h"

#include <fmt/format.h>

#include <array>
#include <atomic>
#include <cstdlib>
#include <thread>

#include "engine/core/Log.h"
#include "engine/core/World.h"

namespace {

// Static objects are made on the main thread, before anything else runs.
const std::thread::id mainThread = std::this_thread::get_id();

// Atomic because several threads may take a number at once. Each keeps its number for life, and
// the first is 1.
std::atomic<int> lastThread = 0;
thread_local const int threadNumber = ++lastThread;
thread_local bool isOffering = false;
bool isKept = false;

}  // namespace

bool IsMainThread() { return std::this_thread::get_id() == mainThread; }

namespace logging {

std::string_view NameOf(LogLevel level) {
  // The order must follow LogLevel, as Error is 4 and Info 5. A value outside the enum makes at()
  // throw.
  static constexpr std::array<std::string_view, 9> names{"Verbose", "Log",    "Debug",    "Warning", "Error",
                                                         "Info",    "Assert", "Critical", "Silent"};
  return names.at(static_cast<std::size_t>(level));
}

std::string ThreadTag() {
  if (!IsMainThread()) return fmt::format("T{}|", threadNumber);
  // Before there is a world, and after it, the frame reads 0.
  return fmt::format("M|{}|", engine::World::Exists() ? engine::World::Current().clock.Frame() : 0);
}

void Write(LogLevel level, std::string_view text) {
  // Takes off one line end, not several.
  if (text.ends_with('\n')) text.remove_suffix(1);
  switch (level) {
    case LogLevel::Verbose:
    case LogLevel::Log:
    case LogLevel::Debug: return engine::Log::Information(text);
    case LogLevel::Warning: return engine::Log::Warning(text);
    case LogLevel::Error:
    case LogLevel::Assert: return engine::Log::Error(text);
    default: return;
  }
}

bool KeepsLocalLog() {
#ifdef NDEBUG
  // The environment is read once, at the first call; KeepLocalLog can still change the answer
  // later.
  static const bool isWanted = std::getenv("GARDEN_LOG") != nullptr;
  return isWanted || isKept;
#else
  return true;
#endif
}

void KeepLocalLog(bool keeps) { isKept = keeps; }

// Only the outermost Offering of a thread finds the mark down, and only that one takes it down
// again. An inner one leaves it up, so the outer one stays protected until its own end.
Offering::Offering() : isFirst_(!isOffering) { isOffering = true; }
Offering::~Offering() {
  if (isFirst_) isOffering = false;
}

}  // namespace logging
