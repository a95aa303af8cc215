#pragma once

#include "foundation/Host.h"

// Deletes the player's account, when the player wants it: on the server that made it and from this device, where the
// next start finds nothing of it.
class UserDataDeletionHelper {
 public:
  static Task<> DeleteUserAccount();
  // The player is being asked, or it is being done. An account that is gone takes the game with it.
  static bool IsDeletingAccount();
};
