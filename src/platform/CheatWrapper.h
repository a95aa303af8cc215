#pragma once

#include "platform/Profile.h"

namespace platform {

// Where the game asks whether it may be cheated: in what is shipped, never.
class CheatWrapper {
 public:
  static bool CanUseCheatFunctions() { return Profile::IsEnableCheat(); }
  static bool CanOpenLevel(bool isLocked) { return !isLocked || Profile::IsEnableCheat(); }

  // The same by the flags of a build.
  static constexpr bool CanUseCheatFunctions(bool isDeploy, bool isCheat) { return isCheat || !isDeploy; }
  static constexpr bool CanOpenLevel(bool isLocked, bool isDeploy, bool isCheat) {
    return !isLocked || CanUseCheatFunctions(isDeploy, isCheat);
  }
};

}  // namespace platform
using platform::CheatWrapper;
