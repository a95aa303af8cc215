#pragma once

#include <boost/describe.hpp>
#include <string>

#include "account/AccountRecords.h"

// What the game and its account server say to each other of outside accounts, as JSON. A social type is "FACEBOOK",
// "APPLE" or "GOOGLE".

struct GetSocialIdParam {
  std::string socialType, socialId;
};
BOOST_DESCRIBE_STRUCT(GetSocialIdParam, (), (socialType, socialId))
using UnlinkSocialIdParam = GetSocialIdParam;

struct LinkSocialIdParam {
  std::string socialType, socialId;
  std::string previousId;  // the account that the link is taken from, if there is one
};
BOOST_DESCRIBE_STRUCT(LinkSocialIdParam, (), (socialType, socialId, previousId))

struct GetSocialIdResponse : TSBSResponse {
  std::string userId, password;
};
BOOST_DESCRIBE_STRUCT(GetSocialIdResponse, (TSBSResponse), (userId, password))
