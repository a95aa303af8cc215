/*
 * Prints log lines and passes them to listeners, and turns caught exceptions into warnings.
 * LogCaught builds its line from the exception in flight and hands it to Warn, which by default
 * leads back into Log::Write. The mutex guards the listener list and its numbering.
 */
#include "engine/core/Log.h"

#define BOOST_STACKTRACE_USE_BACKTRACE
#include <atomic>
#include <boost/stacktrace.hpp>
#include <cstdio>
#include <mutex>
#include <utility>
#include <vector>

#include "engine/core/Guard.h"

namespace engine {

namespace {

std::atomic<bool> isEnabled = true;
std::atomic<int> caught = 0;
std::mutex mutex;
std::vector<std::pair<int, Log::Listener>> listeners;
int lastNumber = 0;

}  // namespace

static void Print(LogKind kind, std::string_view text) {
  // The precision bounds the read, since a string_view need not end in a zero byte.
  std::fprintf(kind == LogKind::Information ? stdout : stderr, "%.*s\n", static_cast<int>(text.size()), text.data());
}

void Log::Write(LogKind kind, std::string_view text) {
  if (!isEnabled) return;
  Print(kind, text);
  // What a listener logs itself is written and not told, or it would hear itself for ever.
  static thread_local bool isTelling = false;
  if (isTelling) return;
  std::vector<std::pair<int, Listener>> heard;
  {
    // Copied so that listeners run without the lock and may add or remove listeners themselves.
    // One removed meanwhile can still hear this line.
    const std::scoped_lock lock(mutex);
    heard = listeners;
  }
  if (heard.empty()) return;
  const std::string trace = kind == LogKind::Information ? std::string() : StackTrace();
  isTelling = true;
  // The try is inside the loop: a failing listener stops neither the next one nor the reset of
  // isTelling.
  for (const auto& [number, listener] : heard) try {
      listener({kind, text, trace});
    } catch (...) {
      Print(LogKind::Error, "a listener of the log failed: " + CaughtText());
    }
  isTelling = false;
}

int Log::AddListener(Listener listener) {
  const std::scoped_lock lock(mutex);
  listeners.emplace_back(++lastNumber, std::move(listener));
  return lastNumber;
}

void Log::RemoveListener(int number) {
  const std::scoped_lock lock(mutex);
  std::erase_if(listeners, [number](const auto& entry) { return entry.first == number; });
}

void Log::SetEnabled(bool enabled) { isEnabled = enabled; }

// Leaves out the two innermost frames and takes at most 32.
std::string StackTrace() { return to_string(boost::stacktrace::stacktrace(2, 32)); }

std::string CaughtText() {
  try {
    // Rethrows the current exception to learn its type, so this must run inside a handler;
    // elsewhere it ends the program.
    throw;
  } catch (const std::exception& exception) {
    return exception.what();
  } catch (...) {
    return "unknown exception";
  }
}

std::string CaughtLine(std::source_location where) {
  // Counted before anything is written, so failures count even while the log is off.
  ++caught;
  return std::string(where.function_name()) + ": " + CaughtText();
}

void LogCaught(std::source_location where) { Warn(CaughtLine(where)); }

static void (*writeWarning)(std::string_view line) = Log::Warning;
void Warn(std::string_view line) { writeWarning(line); }
void WarnThrough(void (*write)(std::string_view line)) { writeWarning = write; }

int CaughtCount() { return caught; }

}  // namespace engine
