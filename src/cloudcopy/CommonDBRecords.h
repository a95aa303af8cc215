/*
 * Converts CommonDBData to and from three maps, one for each type of value, and wraps them in a
 * response where they may be absent.
 */
#pragma once

#include <optional>

#include "account/AccountRecords.h"
#include "cloudcopy/CommonDBData.h"

// What the game and the server say to each other of the small values, as JSON.

struct CommonDBMaps {
  std::map<std::string, int> intDataMap;
  std::map<std::string, float> floatDataMap;
  std::map<std::string, std::optional<std::string>> stringDataMap;

  CommonDBMaps() = default;
  explicit CommonDBMaps(const CommonDBData& data)
      : intDataMap(data.intData),
        floatDataMap(data.floatData),
        stringDataMap(data.stringData.begin(), data.stringData.end()) {}
  CommonDBData Data() const {
    CommonDBData data{intDataMap, floatDataMap, {}};
    // A text that is null becomes an empty one here, so after this step the two can no longer be
    // told apart.
    for (const auto& [key, text] : stringDataMap) data.stringData[key] = text.value_or("");
    return data;
  }
};
BOOST_DESCRIBE_STRUCT(CommonDBMaps, (), (intDataMap, floatDataMap, stringDataMap))

struct CommonDBResponse : TSBSResponse {
  std::optional<CommonDBMaps> common;
};
BOOST_DESCRIBE_STRUCT(CommonDBResponse, (TSBSResponse), (common))
