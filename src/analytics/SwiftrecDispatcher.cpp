/*
 * One routine decides at intervals how many waiting records may leave, and several sending
 * routines take them from the queue and make the requests. They share the queue and the count
 * `due_`. SendImmediately goes past both and starts its request directly.
 */
#include "analytics/SwiftrecDispatcher.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/net/Http.h"
#include "foundation/TSNLogger.h"
#include "platform/PlatformContext.h"
#include "time/ServerTime.h"

namespace analytics {

static constexpr std::size_t manyRecords = 100;

static bool HasNetwork() { return engine::CurrentReachability() != engine::Reachability::None; }

// A request that had to wait for a connection would spend its time on that, and its record would be lost.
void SwiftrecDispatcher::Started() {
  CoDispatch();
  for (int connection = 0; connection < engine::Http::connectionsToHost; ++connection) CoSend();
}

Routine SwiftrecDispatcher::CoDispatch() {
  co_await Until([] { return PlatformContext::Instance() != nullptr; });
  while (true) {
    // With the default interval, more than 100 waiting records shorten the pause from 1000 to 333
    // milliseconds, so about 30 records a second may leave instead of 10.
    const int pause = records_.size() > manyRecords ? interval / 3 : interval;
    co_await Seconds(static_cast<float>(pause) / 1000);
    // Address shifts a record's time by the server's clock, so nothing is released before that
    // clock is valid.
    co_await Until([] { return ServerTime::Instance().State() == ServerTimeState::Valid; });
    // Set anew and not added up, so unused turns do not pile up. It never exceeds the queue's
    // size, which is why CoSend may take the front unasked. A negative setting counts as 0;
    // converted to an unsigned size it would be huge.
    due_ = HasNetwork() ? std::min<std::size_t>(records_.size(), std::max(requestCountAtOnce, 0)) : 0;
  }
}

Routine SwiftrecDispatcher::CoSend() {
  while (true) {
    co_await Until([this] { return due_ > 0; });
    // Count and queue shrink together before this routine waits again, so no other sender takes
    // the same record.
    --due_;
    std::string address = records_.front().Address(logUrl);
    records_.pop_front();
    co_await Send(std::move(address));
  }
}

void SwiftrecDispatcher::SendImmediately(SwiftrecRecord record) {
  // Without a network the record is dropped, not queued.
  if (!HasNetwork()) return;
  Send(record.Address(logUrl)).Forget();
  engine::Http::GoOnFor(0.3f);
}

Task<> SwiftrecDispatcher::Send(std::string address) {
  // Whoever knows where push messages go could write to the player.
  const bool isSecret = address.find("event=devicetoken&") != address.npos;
  if (!isSecret) TSNLogger::Log([&] { return "AnalyticsFletchelSender.SendLog::url: " + address; });
  const engine::HttpCall call = engine::Http::Send({.url = std::move(address), .timeout = timeout});
  co_await call.Ended();
  const engine::HttpReply& reply = call.Reply();
  if (reply.IsSuccess()) co_return;
  const std::string line = fmt::format("{} {}", reply.status, reply.error);
  if (reply.status >= 500)
    TSNLogger::LogError(line);
  else
    TSNLogger::LogWarning(line);
}

}  // namespace analytics
