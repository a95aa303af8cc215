#pragma once

#include <boost/describe/enum.hpp>
#include <string_view>

namespace platform {

// The store for which the game is built, wherever it runs.
enum class StoreType : int {
  None,
  AppleStore,
  GoogleStore,
  AmazonStore,
  MacAppStore,
  WindowsStore,
  WindowsStandAlone,
  LinuxStandAlone
};
BOOST_DESCRIBE_ENUM(StoreType, None, AppleStore, GoogleStore, AmazonStore, MacAppStore, WindowsStore, WindowsStandAlone,
                    LinuxStandAlone)

// The names of the stores as servers and files know them, long ("android") and short ("go").
class StoreTypeExtensions {
 public:
  static std::string_view ToLabel(StoreType storeType);
  static std::string_view ToAbbr(StoreType storeType);
  // In any case of letters. None, and an error, for a text that is no such name.
  static StoreType FromLabel(std::string_view label);
  static StoreType FromAbbr(std::string_view abbr);
};

}  // namespace platform
using platform::StoreType;
using platform::StoreTypeExtensions;
