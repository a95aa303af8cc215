#pragma once

#include "foundation/Host.h"
#include "wallet/Goods.h"

// The boxes under the treasure map. What is in one is drawn before the server is asked for it, and each pays once.
namespace TreasureBoxes {

// Before the first answer of the server.
void Start();
// The player sees the map. How long a season's boxes took is counted from the first time.
void NoteSeason();

// What the player got out of the box of this piece. Nothing: it stays shut, and the next try finds the same in it; or
// another device has opened it, as the map shows then.
Task<Goods> Open(int piece);
// One was asked for in vain.
bool OweGoods();

}  // namespace TreasureBoxes
