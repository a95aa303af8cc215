#pragma once

#include "foundation/Host.h"
#include "foundation/TSNResult.h"

// What the player is asked and told when the account goes. The screen is locked meanwhile.
class AccountDeletionHelper {
 public:
  // Whether the account may go: two ticks first, then a written word. The way back leads through both.
  static Task<bool> Show();
  static Task<> ShowFailPopup(const ErrorReason& error);
  // Afterwards the game ends.
  static Task<> ShowCompleteAndQuitPopup();
};

// What the player is told when the server no longer takes the session. The game ends with it.
class SessionExpiredHelper {
 public:
  static Task<> Show();
  // From now on by itself, but not for an account that is refused at its login: it would be refused at every start, and
  // its player could never play again.
  static void Watch();
};
