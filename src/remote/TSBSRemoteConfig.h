#pragma once

#include <boost/describe.hpp>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Date.h"
#include "foundation/Host.h"

namespace remoteconfig {

enum class ValueSource : int {
  DefaultValue,  // the game's own
  RemoteValue,   // the server's
  StaticValue    // nobody's: an empty text
};
BOOST_DESCRIBE_ENUM(ValueSource, DefaultValue, RemoteValue, StaticValue)

class ConfigValue {
 public:
  std::string StringValue;
  ValueSource Source = ValueSource::StaticValue;

  // 0 or false, and an error, for a text that is none.
  std::int64_t LongValue() const;
  double DoubleValue() const;
  bool BoolValue() const;
  std::string ToString() const;
};

enum class LastFetchStatus : int { Failure, Pending, Success };
BOOST_DESCRIBE_ENUM(LastFetchStatus, Failure, Pending, Success)
enum class FetchFailureReason : int { Invalid, Error, Throttled };
BOOST_DESCRIBE_ENUM(FetchFailureReason, Invalid, Error, Throttled)

// How the server was asked last.
struct ConfigInfo {
  std::map<std::string, std::string> Data;   // of a success
  engine::Date FetchTime, ThrottledEndTime;  // UTC
  remoteconfig::LastFetchStatus LastFetchStatus = remoteconfig::LastFetchStatus::Failure;
  FetchFailureReason LastFetchFailureReason = FetchFailureReason::Invalid;

  std::string ToString() const;
};

// Values of the game that the studio can change from afar, by name. The game has a default for each; a value of the
// server wins over it for the rest of the run.
class TSBSRemoteConfig {
 public:
  using LivesLong = void;
  static TSBSRemoteConfig& GetInstance() { return World::Current().Own<TSBSRemoteConfig>(); }

  ConfigValue GetValue(const std::string& key) const;
  const std::map<std::string, ConfigValue>& AllValues() const { return allValues_; }
  // The first default of a name stays.
  void SetDefaults(const std::map<std::string, std::string>& defaults);

  // Asks the server, unless it gave its values within this time; none means half a day. False if nothing new came.
  Task<bool> FetchAndActivateAsync(engine::TimeSpan cacheExpiration = {});
  // The two steps of it.
  Task<bool> FetchAsync(engine::TimeSpan cacheExpiration);
  Task<bool> ActivateAsync();
  static float FetchTimeOut();  // seconds

  const ConfigInfo& Info() const { return info_; }
  // With the names that the server sent.
  Event<const std::vector<std::string>&> OnConfigUpdate;
  // Asks for the values of another platform than the store's.
  std::string CustomPlatformString;

 private:
  void EndFetch(std::optional<std::map<std::string, std::string>> data, FetchFailureReason reason);

  std::map<std::string, ConfigValue> allValues_;
  ConfigInfo info_;
};

}  // namespace remoteconfig
using remoteconfig::TSBSRemoteConfig;
