/*
 * Holds named text values and lets those from a server replace the defaults. A fetch only puts the
 * answer into `info_`; activation copies it into `allValues_`, where `GetValue` looks, and then
 * tells the listeners. `LastFetchStatus` ties the two steps together: it keeps a second request
 * out while one is running, lets activation wait for that one, and permits activation only after a
 * success.
 */
#include "remote/TSBSRemoteConfig.h"

#include <fmt/format.h>

#include <stdexcept>

#include "account/JsonService.h"
#include "account/VantorHelper.h"
#include "engine/data/EnumName.h"
#include "foundation/TSNLogger.h"
#include "net/ConfigManager.h"
#include "platform/PlatformContext.h"
#include "platform/Profile.h"
#include "remote/RemoteConfigRecords.h"

using engine::Date;
using engine::NameOf;
using engine::TimeSpan;

namespace remoteconfig {

static void Log(const std::string& message) { TSNLogger::Log("TSNRemoteConfig.Log::" + message); }
static void LogError(const std::string& message) { TSNLogger::LogWarning("TSNRemoteConfig.Error::" + message); }

// ---- values ----

template <class T>
static T Parse(const ConfigValue& value, const char* kind) try {
  // The type decides how the text is read; `kind` serves only the error message.
  T parsed;
  engine::FromJson(engine::Json(value.StringValue), parsed);
  return parsed;
} catch (const engine::JsonError&) {
  TSNLogger::LogError("TSNRemoteConfig.Assert::" + value.ToString() + " Failed to parse " + value.StringValue + " as " +
                      kind);
  return {};
}

std::int64_t ConfigValue::LongValue() const { return Parse<std::int64_t>(*this, "long"); }
double ConfigValue::DoubleValue() const { return Parse<double>(*this, "double"); }
bool ConfigValue::BoolValue() const { return Parse<bool>(*this, "bool"); }

std::string ConfigValue::ToString() const { return "ConfigValue[" + StringValue + "-" + NameOf(Source) + "]"; }

std::string ConfigInfo::ToString() const {
  return "ConfigInfo[FetchTime:" + FetchTime.Text() + "-LastFetchFailureReason:" + NameOf(LastFetchFailureReason) +
         "-LastFetchStatus:" + NameOf(LastFetchStatus) + "-ThrottledEndTime:" + ThrottledEndTime.Text() + "]";
}

// An unknown name gives an empty text with `StaticValue`, so a caller can tell it from a value
// that is really empty by looking at `Source`.
ConfigValue TSBSRemoteConfig::GetValue(const std::string& key) const {
  const auto value = allValues_.find(key);
  return value == allValues_.end() ? ConfigValue{} : value->second;
}

void TSBSRemoteConfig::SetDefaults(const std::map<std::string, std::string>& defaults) {
  // A name that is already there is left alone, so defaults set late cannot push out a value of
  // the server.
  for (const auto& [key, value] : defaults) allValues_.try_emplace(key, value, ValueSource::DefaultValue);
}

// ---- the server ----

static std::string PlatformName() {
  switch (platform::PlatformContext::storeType()) {
    case StoreType::GoogleStore: return "android";
    case StoreType::AppleStore: return "ios";
    case StoreType::AmazonStore: return "amazon";
    case StoreType::WindowsStore: return "uwp";
    default: return "default";
  }
}

// It knows the player by the account, and before there is one by the device.
static engine::HttpHeaders Headers() {
  const std::string player = VantorHelper::UserId().value_or(platform::Profile::VID());
  return {{"Content-Type", "application/json"}, {"apikey", player}};
}
static constexpr JsonService server{.section = "remoteconfig", .ownHeaders = Headers};

// Throws what stands against the answer.
static RaisingTask<std::map<std::string, std::string>> Ask(std::string platform) {
  const auto reply = co_await server.Ask<FetchResponse>("/getConfig", FetchRequest{std::move(platform)});
  if (!reply) throw std::runtime_error(reply.reason);
  std::map<std::string, std::string> values;
  // One repeated name refuses the whole answer, even if both values are equal, since nothing tells
  // which of them counts.
  for (const auto& [name, value] : reply->data)
    if (!values.emplace(name, value).second) throw std::runtime_error("the answer names a value twice: " + name);
  co_return values;
}

// The fallback of 3000 milliseconds holds when the configuration has no such section.
struct FetchSettings {
  double minimumFetchIntervalInMilliseconds = 3000;

  static FetchSettings Current() {
    return ConfigManager::GetConfig<FetchSettings>("remoteconfig").value_or(FetchSettings{});
  }
};
BOOST_DESCRIBE_STRUCT(FetchSettings, (), (minimumFetchIntervalInMilliseconds))

float TSBSRemoteConfig::FetchTimeOut() { return server.TimeOut(); }

// Every request that was sent must end here, or the status stays pending. The time is noted for
// failures too, but only a success moves the throttle: one at 12:00:00 with 3000 milliseconds
// blocks until 12:00:03. After an error the next request may follow at once. A failure also
// empties `Data`, so there is nothing left to activate.
void TSBSRemoteConfig::EndFetch(std::optional<std::map<std::string, std::string>> data, FetchFailureReason reason) {
  info_.FetchTime = Date::UtcNow();
  info_.LastFetchFailureReason = reason;
  info_.LastFetchStatus = data ? LastFetchStatus::Success : LastFetchStatus::Failure;
  const double interval = FetchSettings::Current().minimumFetchIntervalInMilliseconds;
  if (data) info_.ThrottledEndTime = info_.FetchTime + TimeSpan::OfMilliseconds(interval);
  info_.Data = std::move(data).value_or(std::map<std::string, std::string>());
}

// Why the server is not asked again yet; empty if it may be.
static std::string WaitingReason(const char* why, TimeSpan remaining) {
  // Nothing or less remaining means no wait. The seconds in the text are cut off, so 2.9 appears
  // as 2.
  if (remaining <= TimeSpan{}) return {};
  return fmt::format("GetFetchAsync::Fetch Failed with {}, remaining:{}s", why,
                     static_cast<std::int64_t>(remaining.TotalSeconds()));
}

// The checks run from cheap refusals to the request itself. A missing address, a pending request
// and a fresh cache leave `info_` as it was, while a throttled call is recorded as a failure.
Task<bool> TSBSRemoteConfig::FetchAsync(TimeSpan cacheExpiration) {
  if (server.Address().empty()) co_return Log("GetFetchAsync::Fetch Failed with empty ServerUrl"), false;
  if (info_.LastFetchStatus == LastFetchStatus::Pending)
    co_return Log("GetFetchAsync::Fetch Failed with pending, already requested"), false;
  const Date now = Date::UtcNow();
  // With a cache time of 12 hours, values fetched at 08:00 and a call at 09:00, 11 hours remain
  // and the server is not asked. After a failure the age does not count.
  if (info_.LastFetchStatus == LastFetchStatus::Success)
    if (const auto reason =
            WaitingReason("cacheTime, cache time not expired", cacheExpiration - (now - info_.FetchTime));
        !reason.empty())
      co_return Log(reason), false;
  // This matters when the cache time is shorter than the throttle: with 1 second against 3, a call
  // 2 seconds after a success passes the cache check and is stopped here with 1 second remaining.
  if (const auto reason = WaitingReason("throttledTime, throttled time not expired", info_.ThrottledEndTime - now);
      !reason.empty()) {
    EndFetch({}, FetchFailureReason::Throttled);
    co_return Log(reason), false;
  }
  // Set before the first wait, so that a call arriving meanwhile sees it and turns back.
  info_.LastFetchStatus = LastFetchStatus::Pending;
  try {
    EndFetch(co_await Ask(CustomPlatformString.empty() ? PlatformName() : CustomPlatformString),
             FetchFailureReason::Invalid);
    co_return true;
  } catch (const std::exception& error) {
    EndFetch({}, FetchFailureReason::Error);
    LogError(std::string("GetFetchAsync::Fetch Failed with ") + error.what());
    co_return false;
  }
}

Task<bool> TSBSRemoteConfig::ActivateAsync() {
  // Another caller's fetch may be running; its outcome decides this activation as well.
  if (info_.LastFetchStatus == LastFetchStatus::Pending)
    co_await Unhurried(Until([this] { return info_.LastFetchStatus != LastFetchStatus::Pending; }));
  if (info_.LastFetchStatus != LastFetchStatus::Success)
    co_return LogError("ActivateAsync :: LastFetchStatus:" + NameOf(info_.LastFetchStatus)), false;
  std::vector<std::string> keys;
  // Names missing from the answer keep the value they had, even one from an earlier answer. `Data`
  // is not emptied, so a second activation applies it and raises the event again.
  for (const auto& [key, value] : info_.Data) {
    Log("ActivateAsync key:" + key + " value:" + value);
    allValues_.insert_or_assign(key, ConfigValue{value, ValueSource::RemoteValue});
    keys.push_back(key);
  }
  // Raised after the loop, so that a listener can read any of the new values and not just the
  // first ones.
  OnConfigUpdate(keys);
  co_return true;
}

// Zero turns into 12 hours here, so whoever wants no cache time at all must call `FetchAsync`
// itself. When the fetch is refused, activation is not tried, so a caller who comes during a
// pending fetch gets false without waiting.
Task<bool> TSBSRemoteConfig::FetchAndActivateAsync(TimeSpan cacheExpiration) {
  if (cacheExpiration == TimeSpan{}) cacheExpiration = TimeSpan::OfHours(12);
  co_return co_await FetchAsync(cacheExpiration) && co_await ActivateAsync();
}

}  // namespace remoteconfig
