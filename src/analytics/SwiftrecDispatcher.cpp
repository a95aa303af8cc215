#include "analytics/SwiftrecDispatcher.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/net/Http.h"
#include "foundation/TSNLogger.h"
#include "net/ServerTime.h"
#include "platform/PlatformContext.h"

namespace analytics {

static constexpr std::size_t manyRecords = 100;
static constexpr float requestTimeout = 3;

static bool HasNetwork() { return engine::CurrentReachability() != engine::Reachability::None; }

Routine SwiftrecDispatcher::CoDispatch() {
  co_await Until([] { return PlatformContext::Instance() != nullptr; });
  while (true) {
    const int pause = records_.size() > manyRecords ? interval / 3 : interval;
    co_await Seconds(static_cast<float>(pause) / 1000);
    co_await Until([] { return ServerTime::Instance().State() == ServerTimeState::Valid; });
    if (HasNetwork()) RequestLogs();
  }
}

void SwiftrecDispatcher::RequestLogs() {
  const auto count = std::min<std::size_t>(records_.size(), std::max(requestCountAtOnce, 0));
  const auto end = records_.begin() + static_cast<std::ptrdiff_t>(count);
  for (auto record = records_.begin(); record != end; ++record) Send(record->Address(logUrl)).Forget();
  records_.erase(records_.begin(), end);
}

void SwiftrecDispatcher::SendImmediately(SwiftrecRecord record) {
  if (!HasNetwork()) return;
  Send(record.Address(logUrl)).Forget();
  engine::Http::GoOnFor(0.3f);
}

Task<> SwiftrecDispatcher::Send(std::string address) {
  TSNLogger::Log([&] { return "AnalyticsFletchelSender.SendLog::url: " + address; });
  const engine::HttpCall call = engine::Http::Send({.url = std::move(address), .timeout = requestTimeout});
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
