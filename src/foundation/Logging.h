#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Guard.h"

// A logger writes the lines whose level is not below its own. Info stands above Error.
enum class LogLevel : int { Verbose, Log, Debug, Warning, Error, Info, Assert, Critical, Silent };

// The thread on which the program started, and on which everything runs that touches the scene.
bool IsMainThread();

// What both loggers are made of.
namespace logging {

std::string_view NameOf(LogLevel level);

// How a line begins: "M|frame|" on the main thread, "T7|" on the seventh of the others.
std::string ThreadTag();

// To the local log, which has no room for Info, Critical and Silent.
void Write(LogLevel level, std::string_view text);

// Whoever works on the game keeps the local log on, whatever a player's profile says: in debug builds, and where the
// environment sets GARDEN_LOG.
bool KeepsLocalLog();
// The same for a while, whoever plays. Both loggers follow when they next look.
void KeepLocalLog(bool keeps);

// While a thread tells the listeners of one line, what they log themselves stays here: a crash reporter that fails
// must not report that to itself.
class Offering {
 public:
  Offering();
  ~Offering();
  bool IsFirst() const { return isFirst_; }

 private:
  bool isFirst_;
};

// Those who carry lines off the device. Any thread may write while another joins or leaves.
template <class... Arguments>
class Listeners {
 public:
  using Listener = std::function<void(const Arguments&...)>;

  // Gives the number by which the listener is removed.
  int Add(Listener listener) {
    const std::scoped_lock lock(mutex_);
    auto next = std::make_shared<List>(*list_);
    next->emplace_back(++lastNumber_, std::move(listener));
    list_ = std::move(next);
    return lastNumber_;
  }
  void Remove(int number) {
    const std::scoped_lock lock(mutex_);
    auto next = std::make_shared<List>(*list_);
    std::erase_if(*next, [number](const auto& entry) { return entry.first == number; });
    list_ = std::move(next);
  }

  void operator()(const Arguments&... arguments) const {
    const Offering offering;
    if (!offering.IsFirst()) return;
    for (const auto& [number, listener] : *Now()) try {
        listener(arguments...);
      } catch (...) {
        engine::LogCaught(std::source_location::current());
      }
  }

 private:
  using List = std::vector<std::pair<int, Listener>>;

  std::shared_ptr<const List> Now() const {
    const std::scoped_lock lock(mutex_);
    return list_;
  }

  mutable std::mutex mutex_;
  std::shared_ptr<const List> list_ = std::make_shared<List>();
  int lastNumber_ = 0;
};

}  // namespace logging
