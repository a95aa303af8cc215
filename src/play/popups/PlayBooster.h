#pragma once

#include <array>

#include "player/PlayerRecords.h"
#include "puzzle/control/PuzzleCtrlInterface.h"

// What the four boosters differ in that are spent on a tap in a level.
struct PlayBooster {
  UseItem item;
  const char* id;  // in the wallet
  bool Data::TutorialRecord::* unlocked;
  int (*unlockLevel)();  // counted from 1; there all boosters are free
  bool (PuzzleCtrlInterface::*arm)();
  const char *name, *picture;
  const char* hint;         // while it is armed
  const char* description;  // when it is new
  float newScale;           // of its picture then

  bool IsUnlocked() const;
  void Unlock() const;
  // The chosen level introduces it.
  bool IsNew() const;
  // It is so there, and wherever the player's own are not touched.
  bool IsFree() const;
};
extern const std::array<PlayBooster, 4> playBoosters;
