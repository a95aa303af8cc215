#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "engine/data/Date.h"
#include "net/CacheFile.h"

// The last good answer to one question. It is shown whatever its age, and asked for anew once it is older than its
// span, after somebody has reserved that, and as long as the last try failed. One question at a time: whoever comes
// while it runs waits for the same answer. With a file it begins with what lies there.
template <class T>
class TimerCache {
 public:
  using LivesLong = void;
  // Gives nothing when there is no good answer.
  using Ask = std::function<Task<std::shared_ptr<const T>>()>;

  TimerCache(engine::TimeSpan span, Ask ask) : span_(span), ask_(std::move(ask)) {}
  TimerCache(engine::TimeSpan span, Ask ask, std::string path) : TimerCache(span, std::move(ask)) {
    const auto file = std::make_shared<CacheFile>(std::move(path));
    save_ = [file](const std::shared_ptr<const T>& value) { file->Save(value); };
    load_ = [file] { return file->template Load<T>(); };
  }

  // Nothing before the first.
  const std::shared_ptr<const T>& Value() const { return value_; }
  // Whenever there is another one.
  Event<> changed;

  bool IsAsking() const { return isAsking_; }
  // The last question had no good answer.
  bool HasFailed() const { return hasFailed_; }
  // A date ahead of now comes from a device whose clock was set back.
  bool IsDue() const {
    const engine::TimeSpan age = engine::Date::UtcNow() - answered_;
    return !value_ || isReserved_ || hasFailed_ || age > span_ || age < engine::TimeSpan();
  }
  void Reserve() { isReserved_ = true; }

  // Takes what the file holds, unless there is an answer already.
  Task<> Restore() {
    if (!load_ || std::exchange(isRestored_, true)) co_return;
    const std::shared_ptr<const T> stored = co_await load_();
    if (stored && !value_) Set(stored);
  }
  // The same that another answer has brought along. It is newer than that to a question which is on its way.
  void Take(std::shared_ptr<const T> value) {
    isOvertaken_ = isAsking_;
    Keep(std::move(value));
  }
  // Asks if it is due. False when the answer failed.
  Task<bool> Refresh() {
    if (!isAsking_) {
      if (!IsDue()) co_return true;
      AskOnce().Forget();
    }
    co_await Unhurried(Until([this] { return !isAsking_; }));
    co_return !hasFailed_;
  }

 private:
  void Set(std::shared_ptr<const T> value) {
    value_ = std::move(value);
    changed();
  }
  void Keep(std::shared_ptr<const T> answer) {
    answered_ = engine::Date::UtcNow();
    hasFailed_ = false;
    if (save_) save_(answer);
    Set(std::move(answer));
  }
  Task<> AskOnce() {
    isAsking_ = true;
    isReserved_ = false;
    hasFailed_ = true;
    isOvertaken_ = false;
    if (std::shared_ptr<const T> answer = co_await ask_(); answer && !isOvertaken_) Keep(std::move(answer));
    isAsking_ = false;
  }

  const engine::TimeSpan span_;
  const Ask ask_;
  std::function<void(const std::shared_ptr<const T>&)> save_;  // with a file
  Ask load_;

  std::shared_ptr<const T> value_;
  engine::Date answered_;
  bool isAsking_ = false, isReserved_ = false, hasFailed_ = false, isRestored_ = false, isOvertaken_ = false;
};
