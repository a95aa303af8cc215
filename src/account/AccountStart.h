#pragma once

#include "foundation/Host.h"

// The account is logged in, and the game that it belongs to is the one that counts: the start's sync is over. Whatever
// speaks of the player to other services waits for that.
class AccountStart {
 public:
  static Task<> Over();
  // From whoever has run that sync.
  static void End();
};
