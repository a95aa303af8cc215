#pragma once

#include "foundation/Host.h"

// Presents and notices that the studio has for one player. Its server keeps them until the game has taken them; the
// player gets them as letters.
namespace StudioGifts {

// Before the first login.
void Start();
// Once the player's account is logged in, and his progress is the one that counts.
Task<> Load();
// Whether an answer was lost, and what has become of it.
void LookUp();

}  // namespace StudioGifts
