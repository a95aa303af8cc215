#pragma once

#include <boost/describe.hpp>
#include <cstdint>
#include <string>

#include "net/ConfigManager.h"

namespace remoteconfig {

// Where the server of remote values is, and how it wants to be asked.
struct RemoteConfigSettings {
  std::string url;
  std::int64_t fetchTimeoutInMilliseconds = 8000;
  std::int64_t minimumFetchIntervalInMilliseconds = 3000;

  static RemoteConfigSettings Current() {
    return ConfigManager::GetConfig<RemoteConfigSettings>("remoteconfig").value_or(RemoteConfigSettings{});
  }
};
BOOST_DESCRIBE_STRUCT(RemoteConfigSettings, (), (url, fetchTimeoutInMilliseconds, minimumFetchIntervalInMilliseconds))

}  // namespace remoteconfig
