#pragma once

#include <boost/describe.hpp>
#include <map>
#include <string>

// Small values of a player that the studio's services share: numbers, decimals and texts, each kind by its own names.
struct CommonDBData {
  std::map<std::string, int> intData;
  std::map<std::string, float> floatData;
  std::map<std::string, std::string> stringData;

  friend bool operator==(const CommonDBData&, const CommonDBData&) = default;
};
BOOST_DESCRIBE_STRUCT(CommonDBData, (), (intData, floatData, stringData))
