/*
 * Turns the results of plays into GET addresses and sends them a few at a time. SendLog appends an
 * address to the queue and calls SendNext, which starts requests while there is room. Each Send
 * calls SendNext again once it has its answer, so the queue drains by itself. The queue and the
 * count of open requests belong to the current World. A failed line is logged as a warning and not
 * put back.
 */
#include "autoplay/sheets/SolverWebRequest.h"

#include <deque>

#include "engine/data/Codecs.h"
#include "engine/data/Date.h"
#include "engine/net/Http.h"
#include "foundation/TSNLogger.h"
#include "net/ServiceAddress.h"
#include "net/WebRequestHelper.h"
#include "platform/NativeInterface.h"
#include "platform/PlatformContext.h"

namespace {

struct Lines {
  std::deque<std::string> waiting;
  int underWay = 0;
};
Lines& Current() { return World::Current().Own<Lines>(); }

constexpr int mostUnderWay = engine::Http::connectionsToHost;

void SendNext();

Task<> Send(std::string line) {
  // Counted before the wait, so that the loop in SendNext sees the place as taken when it tests
  // for room again.
  ++Current().underWay;
  const auto [error, answer] = co_await WebRequestHelper::Get(std::move(line), 10);
  --Current().underWay;
  if (!error.IsSuccess()) TSNLogger::LogWarning("a play's line for the log is lost: " + error.text);
  // The count is already lowered here, so a waiting line can take the place, after a failure just
  // as after a success.
  SendNext();
}

void SendNext() {
  Lines& lines = Current();
  // A host that is out of service ends requests at once: what waits is lost.
  if (!lines.waiting.empty() && WebRequestHelper::IsServiceUnavailable(lines.waiting.front())) lines.waiting.clear();
  while (!lines.waiting.empty() && lines.underWay < mostUnderWay) {
    // The line leaves the queue before it is sent: a request that ends at once could call SendNext
    // again from within Send, and must not find the same line there.
    const std::string line = std::move(lines.waiting.front());
    lines.waiting.pop_front();
    Send(line).Forget();
  }
}

std::string AddressOf(const std::string& host, const DefaultSolverWebRequestParameter& play) {
  std::string address = host;
  // While nothing has been added, the address is as long as the host, so the first parameter gets
  // "?" and later ones "&". Values are escaped, names go in as they are.
  const auto add = [&](const std::string& name, const std::string& value) {
    address += (address.size() == host.size() ? "?" : "&") + name + "=" + engine::UrlEscape(value);
  };
  add("AppId", PlatformContext::AppID());
  add("AppVersion", NativeInterface::GetBundleVersion());
  add("RunGroup", play.runGroup);
  add("LevelIndex", std::to_string(play.levelIndex));
  add("ExecutionTime", engine::TimeSpan::OfSeconds(play.executionTime).Text());
  add("EndResult", play.endResult);
  add("InitialMoveCount", std::to_string(play.initialMoveCount));
  add("UsedMoveCount", std::to_string(play.usedMoveCount));
  // Numbered from 1: two values become v1 and v2.
  for (std::size_t i = 0; i < play.values.size(); ++i) add("v" + std::to_string(i + 1), play.values[i]);
  return address;
}

}  // namespace

void SolverWebRequest::SendLog(const DefaultSolverWebRequestParameter& parameter) {
  const std::string host = ServiceAddress("SolverLogUrl", "log.xlg");
  if (host.empty()) return;
  Current().waiting.push_back(AddressOf(host, parameter));
  SendNext();
}

Task<> SolverWebRequest::Finish(float seconds) {
  // Watching the open requests is enough: SendNext leaves lines waiting only when its places are
  // taken, so with none under way nothing waits either.
  const double end = World::Current().clock.Real() + seconds;
  while (Current().underWay > 0 && World::Current().clock.Real() < end) co_await NextFrame();
}
