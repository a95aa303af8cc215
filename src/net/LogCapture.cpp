/*
 * Listens to the engine's log and keeps its lines in a deque with the newest in front. Take
 * empties the deque, and GiveBack appends at the old end, so the order survives a failed delivery.
 * The mutex guards the lines but not listener_, so Start and Stop must not overlap.
 */
#include "net/LogCapture.h"

#include <fmt/format.h>

#include <algorithm>
#include <iterator>
#include <utility>

#include "engine/core/Log.h"
#include "foundation/Debugger.h"
#include "foundation/Logging.h"
#include "foundation/TSNLogger.h"

static const char* NameOf(engine::LogKind kind) {
  return kind == engine::LogKind::Error ? "Error" : kind == engine::LogKind::Warning ? "Warning" : "Log";
}

static void KeepLog(bool keeps) {
  logging::KeepLocalLog(keeps);
  Debugger::LookWhoKeepsLocalLog();
  TSNLogger::LookWhoKeepsLocalLog();
}

static constexpr std::size_t most = 100'000;

void LogCapture::Start() {
  if (IsCapturing()) return;
  KeepLog(true);
  listener_ = engine::Log::AddListener([this](const engine::Log::Line& line) {
    Keep(fmt::format("{} | {}\n{}", NameOf(line.kind), line.text, line.stackTrace));
  });
}

void LogCapture::Stop() {
  if (!IsCapturing()) return;
  // The exchange clears listener_, so a second Stop, such as the destructor's, does nothing.
  engine::Log::RemoveListener(std::exchange(listener_, 0));
  KeepLog(false);
  Take();
}

void LogCapture::Keep(std::string line) {
  const std::scoped_lock lock(mutex_);
  if (lines_.size() >= most) lines_.pop_back();
  lines_.push_front(std::move(line));
}

std::vector<std::string> LogCapture::Take() {
  std::deque<std::string> lines;
  {
    const std::scoped_lock lock(mutex_);
    // Only the swap happens under the lock. Moving up to 100,000 lines into the vector does not
    // hold up threads that log.
    lines.swap(lines_);
  }
  return {std::move_iterator(lines.begin()), std::move_iterator(lines.end())};
}

void LogCapture::GiveBack(std::vector<std::string> lines) {
  const std::scoped_lock lock(mutex_);
  // Keep holds the deque to the limit, so the difference cannot wrap below zero. With 99,990 newer
  // lines, only the first ten given back stay, which are the newest of them.
  lines.resize(std::min(lines.size(), most - lines_.size()));
  lines_.insert(lines_.end(), std::move_iterator(lines.begin()), std::move_iterator(lines.end()));
}
