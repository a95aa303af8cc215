#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "platform/StoreType.h"

namespace platform {

// What the game is to its publisher, its store and the services outside: the asset "dovozozadov.configuration". Keys
// for programs other than this one are left out.
struct ConfigurationTable {
  std::string bundle;  // the package: "org.example.game"
  StoreType storeType = StoreType::None;
  std::string storekey;  // the game's id in stores that give it one of their own
  std::string pubid;     // the publisher. Another one withdraws what players have agreed to
  std::string appsflyer_appid;
  std::string helpshift_appid, helpshift_domain;
};
BOOST_DESCRIBE_STRUCT(ConfigurationTable, (),
                      (bundle, storeType, storekey, pubid, appsflyer_appid, helpshift_appid, helpshift_domain))

}  // namespace platform
using platform::ConfigurationTable;
