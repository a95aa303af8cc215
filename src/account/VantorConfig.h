/*
 * Describes the account server's settings and fetches them through ConfigManager at each call of
 * Current.
 */
#pragma once

#include <boost/describe.hpp>
#include <string>

#include "net/ConfigManager.h"

namespace vantor {

// Where the account server is.
struct VantorConfig {
  std::string loginUrl, socialUrl;
  int timeOutSec = 15;

  // Without a configuration both urls are empty and the timeout is 15 seconds.
  static VantorConfig Current() { return ConfigManager::GetConfig<VantorConfig>("vantor").value_or(VantorConfig{}); }
};
BOOST_DESCRIBE_STRUCT(VantorConfig, (), (loginUrl, socialUrl, timeOutSec))

}  // namespace vantor
