#pragma once

#include <boost/describe.hpp>
#include <optional>
#include <string>
#include <vector>

// What the game and its account server say to each other, as JSON.

// Begins every answer. `result` is "success", or what stood in the way, such as "deleted".
struct TSBSResponse {
  std::string result, reason;
};
BOOST_DESCRIBE_STRUCT(TSBSResponse, (), (result, reason))

// A new guest.
struct CreateIdResponse : TSBSResponse {
  std::string userId, password, accessToken;
};
BOOST_DESCRIBE_STRUCT(CreateIdResponse, (TSBSResponse), (userId, password, accessToken))

struct LoginParam {
  std::string userId, password;
};
BOOST_DESCRIBE_STRUCT(LoginParam, (), (userId, password))

struct BanInfo {
  std::string reason;
  std::optional<std::string> startedAt, expiredAt;
};
BOOST_DESCRIBE_STRUCT(BanInfo, (), (reason, startedAt, expiredAt))

struct LoginResponse : TSBSResponse {
  std::string accessToken;
  std::vector<BanInfo> ban_infos;
};
BOOST_DESCRIBE_STRUCT(LoginResponse, (TSBSResponse), (accessToken, ban_infos))
