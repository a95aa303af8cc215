/*
 * Maps each host that was out of service to the moment until which it is left alone, in one
 * instance owned by the World. Record works out that moment from the headers of the answer, and
 * Find and All read the map. Both readers sweep out expired entries first, so no timer is needed.
 */
#include "net/ClosedHosts.h"

#include <fmt/format.h>

#include "foundation/Host.h"
#include "foundation/TSNLogger.h"

using engine::Date;

static constexpr int defaultSeconds = 1200;

ClosedHosts& ClosedHosts::Current() { return World::Current().Own<ClosedHosts>(); }

static std::optional<Date> HttpDate(const std::string& text) {
  return Date::Parse(text, "ddd, dd MMM yyyy HH:mm:ss 'GMT'");
}

// The end that the host asks for. Its own clock sets the length of the wait, so that ours may be wrong. A number of
// seconds is not understood.
static std::optional<Date> EndOf(const WebRequestError& error) {
  // If the host's Date is 10:00:00 and its Retry-After 10:02:00, the wait ends two minutes from
  // our own now. Without a readable Date the end is taken as it stands, and an end not later than
  // Date counts as none.
  const auto end = HttpDate(error.ResponseHeader("Retry-After")), hostNow = HttpDate(error.ResponseHeader("Date"));
  if (!end || !hostNow) return end;
  if (*end <= *hostNow) return std::nullopt;
  return Date::UtcNow() + (*end - *hostNow);
}

void ClosedHosts::Record(const std::string& url, const WebRequestError& error) {
  const std::string host = engine::HostOf(url);
  if (host.empty() || !error.IsServiceUnavailable()) return;
  const auto end = EndOf(error);
  if (!end)
    TSNLogger::LogWarning(fmt::format("{} is out of service without a valid Retry-After ({}): left alone for {} s",
                                      host, error.ResponseHeader("Retry-After"), defaultSeconds));
  closings_[host] = {end.value_or(Date::UtcNow().AddSeconds(defaultSeconds)), end.has_value()};
  TSNLogger::Log(fmt::format("{} is out of service until {}", host, closings_[host].untilUtc.Text("O")));
}

std::optional<ClosedHosts::Closing> ClosedHosts::Find(const std::string& url) {
  const auto& all = All();
  const auto found = all.empty() ? all.end() : all.find(engine::HostOf(url));
  if (found == all.end()) return std::nullopt;
  return found->second;
}

const std::map<std::string, ClosedHosts::Closing>& ClosedHosts::All() {
  // An entry that ends exactly now is already gone. The caller gets the live map, which a later
  // Record or sweep changes.
  std::erase_if(closings_, [now = Date::UtcNow()](const auto& closing) { return closing.second.untilUtc <= now; });
  return closings_;
}
