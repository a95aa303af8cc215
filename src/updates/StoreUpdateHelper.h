#pragma once

#include <boost/describe.hpp>
#include <map>
#include <optional>
#include <string>

#include "config/Language.h"
#include "foundation/Host.h"
#include "foundation/PlayerPrefs.h"

namespace remoteconfig {

// What the studio says of a newer version: the remote value "StoreUpdate".
struct StoreUpdate {
  std::string version;
  bool isOptionalUpdate = false;
  std::string title, message, button;  // for the player; where one is empty the game has its own
  std::string custom;

  // False as well when one of the two is no version of two to four numbers.
  bool IsUpdateNeeded(const std::string& clientVersion) const;
};
BOOST_DESCRIBE_STRUCT(StoreUpdate, (), (version, isOptionalUpdate, title, message, button, custom))

class StoreUpdateHelper {
 public:
  struct Answer {
    bool isNeeded = false;
    std::optional<StoreUpdate> update;
  };
  // Whether to ask the player to update. Waits for remote values that are on their way.
  static Task<Answer> CheckForStoreUpdateAsync(std::string clientVersion);
  // An optional update that the player put off. It is not offered again.
  static inline const StringPlayerPrefs LastSkippedVersion{"last_skipped_version"};

  // "English:New levels!|Korean:…" by language; "\n" breaks a line. Nothing for an empty text.
  static std::optional<std::map<Language, std::string>> ParseLocalizedText(const std::string& rawText);
};

}  // namespace remoteconfig
using remoteconfig::StoreUpdate;
using remoteconfig::StoreUpdateHelper;
