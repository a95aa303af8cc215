#pragma once

#include <boost/describe.hpp>
#include <string>
#include <vector>

// What the game asks the server of remote values, and what it answers, as JSON.

struct FetchRequest {
  std::string platform;
};
BOOST_DESCRIBE_STRUCT(FetchRequest, (), (platform))

struct FetchData {
  std::string name, value;
};
BOOST_DESCRIBE_STRUCT(FetchData, (), (name, value))

struct FetchResponse {
  std::string result, reason;  // "success", or anything else and why
  std::vector<FetchData> data;
};
BOOST_DESCRIBE_STRUCT(FetchResponse, (), (result, reason, data))
