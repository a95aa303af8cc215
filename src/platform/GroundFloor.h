#pragma once

namespace platform {

// What stands before the first scene. The program lists both functions among its start hooks.
class GroundFloor {
 public:
  // At the moment Subsystems: from now on the logs write what the player's profile allows, and offer their warnings
  // and errors to whoever carries them off the device, once the player has agreed to that where the law asks.
  static void StartLogs();
  // At the moment BeforeScene: the updater, the pools and the atlases.
  static void StartServices();
};

}  // namespace platform
using platform::GroundFloor;
