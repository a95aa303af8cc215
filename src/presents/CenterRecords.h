#pragma once

#include <boost/describe.hpp>
#include <string>
#include <vector>

// A message to one player, as server and push messages write it. Title and words are escaped as in an address.
struct CenterMessage {
  std::string idx;  // under which it is marked as used; "fbmessage" for none
  std::string title, desc;
  std::string source, item, amount;  // a present, if there is one
};
BOOST_DESCRIBE_STRUCT(CenterMessage, (), (idx, title, desc, source, item, amount))

struct CenterData {
  int userLv = 0;
  std::vector<CenterMessage> message;
};
BOOST_DESCRIBE_STRUCT(CenterData, (), (userLv, message))
