#pragma once

#include <boost/describe.hpp>
#include <map>
#include <string>

#include "account/AccountRecords.h"

// What the game and the server of the cloud copy say to each other. A copy holds records, each a JSON text under its
// name. A stamp is the server's word for one state of a copy, and means nothing to the game.

struct LoadDataIfNotEqualParam {
  std::string deviceId, lastUpdatedAt;
  int keyCounts = 0;  // records that this game has
};
BOOST_DESCRIBE_STRUCT(LoadDataIfNotEqualParam, (), (deviceId, lastUpdatedAt, keyCounts))

// `result` is "firstSync" while there is no copy. The records are there unless the device has the same ones.
struct LoadDataResult : TSBSResponse {
  bool isEqual = false;
  std::string lastUpdatedAt = {};
  std::map<std::string, std::string> serverData = {};
};
BOOST_DESCRIBE_STRUCT(LoadDataResult, (TSBSResponse), (isEqual, lastUpdatedAt, serverData))

struct UpdateDeviceIdParam {
  std::string deviceId;
};
BOOST_DESCRIBE_STRUCT(UpdateDeviceIdParam, (), (deviceId))

// Of an upload.
struct UpdateDataResult : TSBSResponse {
  std::string lastUpdatedAt = {};
};
BOOST_DESCRIBE_STRUCT(UpdateDataResult, (TSBSResponse), (lastUpdatedAt))
