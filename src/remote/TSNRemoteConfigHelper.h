#pragma once

#include "remote/TSBSRemoteConfig.h"

// The remote values that this game knows, with its defaults.
class TSNRemoteConfigHelper {
 public:
  // Up to this level no interstitial advertisement shows.
  static constexpr const char* SKIP_INTERSTITIAL_KEY = "SkipInterstitialLevel";
  static constexpr int skipInterstitialNum = 10;

  // Whatever the server says, the defaults are there afterwards.
  static Task<> InitializeAsync();
  // Logs where the value comes from.
  static remoteconfig::ConfigValue GetConfigValue(const std::string& key);
};
