#pragma once

#include <string>
#include <vector>

// What the studio must hear of at once, such as a player's record that cannot be read: straight to the event log,
// beside all other analytics. The same within five seconds is only counted. Of a player without an account nothing is
// told, nor where the law asks for a consent that was not given.
class SwiftrecLight {
 public:
  // From now on `Critical` of both loggers, from any thread, leads here. What the start itself finds goes out with the
  // first frame, when all is there that it takes.
  static void Start();
  static void SendCriticalLog(const std::vector<std::string>& eventParameters);
};
