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
    file_ = std::make_unique<CacheFile>(std::move(path));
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
    if (!file_ || std::exchange(isRestored_, true)) co_return;
    const std::shared_ptr<const T> stored = co_await file_->template Load<T>();
    if (stored && !value_) Set(stored);
  }
  // Asks if it is due. False when the answer failed.
  Task<bool> Refresh() {
    if (!isAsking_) {
      if (!IsDue()) co_return true;
      AskOnce().Forget();
    }
    co_await Until([this] { return !isAsking_; });
    co_return !hasFailed_;
  }

 private:
  void Set(std::shared_ptr<const T> value) {
    value_ = std::move(value);
    changed();
  }
  Task<> AskOnce() {
    isAsking_ = true;
    isReserved_ = false;
    hasFailed_ = true;
    if (std::shared_ptr<const T> answer = co_await ask_()) {
      answered_ = engine::Date::UtcNow();
      hasFailed_ = false;
      if (file_) file_->Save(answer);
      Set(std::move(answer));
    }
    isAsking_ = false;
  }

  const engine::TimeSpan span_;
  const Ask ask_;
  std::unique_ptr<CacheFile> file_;

  std::shared_ptr<const T> value_;
  engine::Date answered_;
  bool isAsking_ = false, isReserved_ = false, hasFailed_ = false, isRestored_ = false;
};
