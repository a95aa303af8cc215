/*
 * Runs pieces of work on a thread of their own, in the order given, while a coroutine waits for
 * each. DoBeside queues the piece, tests its future once a frame and then calls get, which
 * rethrows what the piece threw.
 */
#include "engine/core/Beside.h"

#include <condition_variable>
#include <deque>
#include <future>
#include <mutex>
#include <thread>

#include "engine/core/World.h"

namespace engine {

namespace {

// The thread of one world. It begins with the first piece of work.
class Worker {
 public:
  ~Worker() {
    if (!thread_.joinable()) return;
    {
      const std::scoped_lock lock(mutex_);
      isEnding_ = true;
    }
    wake_.notify_one();
    thread_.join();
  }

  std::future<void> Do(std::function<void()> work) {
    std::packaged_task<void()> piece(std::move(work));
    std::future<void> end = piece.get_future();
    {
      const std::scoped_lock lock(mutex_);
      pieces_.push_back(std::move(piece));
    }
    if (!thread_.joinable()) thread_ = std::thread([this] { Run(); });
    wake_.notify_one();
    return end;
  }

 private:
  void Run() {
    for (;;) {
      std::unique_lock lock(mutex_);
      wake_.wait(lock, [this] { return isEnding_ || !pieces_.empty(); });
      // An ending worker still empties the queue before it returns, and the join in the destructor
      // waits for that.
      if (pieces_.empty()) return;
      std::packaged_task<void()> piece = std::move(pieces_.front());
      pieces_.pop_front();
      // Given up before the piece runs, so that Do can queue more meanwhile.
      lock.unlock();
      piece();
    }
  }

  std::thread thread_;
  std::mutex mutex_;
  std::condition_variable wake_;
  std::deque<std::packaged_task<void()>> pieces_;
  bool isEnding_ = false;
};

bool IsOver(const std::future<void>& end) {
  // On a stepped clock this blocks until the piece is done, so the first test, one frame later,
  // succeeds.
  if (!World::Current().clock.IsLive()) end.wait();
  return end.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

}  // namespace

RaisingTask<> DoBeside(std::function<void()> work) {
  std::future<void> end = World::Current().Own<Worker>().Do(std::move(work));
  co_await Until([&end] { return IsOver(end); });
  end.get();
}

}  // namespace engine
