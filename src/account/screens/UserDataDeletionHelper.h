#pragma once

#include "foundation/Host.h"

// Deletes the player's account from this device, when the player wants it: the next start finds nothing of it.
class UserDataDeletionHelper {
 public:
  static Task<> DeleteUserAccount();
  // The player is being asked, or it is being done.
  static bool IsDeletingAccount();
};
