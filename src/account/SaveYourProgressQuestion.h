#pragma once

#include "engine/core/Coroutine.h"

enum class SYP_CALLBACK : int { NONE, CONNECTION, DISCONNECTION };

// Invites to sign in with an outside account, which keeps the player's game. Tells whether somebody is signed in now,
// or an attempt has failed.
struct SaveYourProgressQuestion {
  using Answer = SYP_CALLBACK;
  const char* screen = "SaveYourProgressPopup";

  // Nobody is, and there is a server that would keep the game.
  static bool IsDue();
};
