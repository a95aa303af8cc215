#pragma once

#include <string>

namespace CommonLog {

// Where the player is, as the events of this room say it: the level, with the present attempt behind a "&".
class MercanStage {
 public:
  static std::string StageName();
  // Lasts until the next one.
  static void SetStageName(const std::string& stageName);
  // Empty between attempts.
  static std::string& Session();
};

}  // namespace CommonLog
