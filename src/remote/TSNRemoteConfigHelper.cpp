/*
 * Supplies the game's defaults and reads values with a log of their origin. Reading never fails: a
 * value not from the server is returned as well, after a warning for a default or an error for an
 * unknown name.
 */
#include "remote/TSNRemoteConfigHelper.h"

#include "foundation/TSNLogger.h"

using remoteconfig::ConfigValue;
using remoteconfig::ValueSource;

Task<> TSNRemoteConfigHelper::InitializeAsync() {
  TSBSRemoteConfig& config = TSBSRemoteConfig::GetInstance();
  // The defaults go in before the wait, so readers find them while the server is being asked. The
  // result of the fetch is not looked at, since they stand in for whatever is missing.
  config.SetDefaults({{SKIP_INTERSTITIAL_KEY, std::to_string(skipInterstitialNum)}});
  co_await config.FetchAndActivateAsync();
}

ConfigValue TSNRemoteConfigHelper::GetConfigValue(const std::string& key) {
  const TSBSRemoteConfig& config = TSBSRemoteConfig::GetInstance();
  const ConfigValue value = config.GetValue(key);
  if (value.Source == ValueSource::RemoteValue) {
    TSNLogger::Log("TSNRemoteConfigHelper::GetRemoteConfigValue key:" + key + " value:" + value.StringValue);
    return value;
  }
  TSNLogger::Log("TSNRemoteConfigHelper::RemoteConfigInfo:$" + config.Info().ToString());
  if (value.Source == ValueSource::DefaultValue)
    TSNLogger::LogWarning("TSNRemoteConfigHelper::DefaultValue_Warning key:" + key + " is not updated");
  else
    TSNLogger::LogError("TSNRemoteConfigHelper::StaticValue_Error key:" + key + " is not exist");
  return value;
}
