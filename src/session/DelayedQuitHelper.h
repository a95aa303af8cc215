#pragma once

#include "foundation/Host.h"

// The orderly end: the scene goes first, then whoever has something to leave behind does so, then the program ends. It
// ends also when one of them fails.
class DelayedQuitHelper {
 public:
  // Does the player really want that?
  static void AskPlayer();
  // Only the first call counts. Without `triggerQuit` the program is ending already, or somebody else ends it.
  static void QuitApplication(bool triggerQuit = false);
  static bool IsShuttingDown();

  // The last moment to plan reminders or to sign off. There is no scene any more.
  static Event<>& OnShutDown();
};
