#pragma once

#include "foundation/Host.h"
#include "wallet/Goods.h"

// What the event shop owes the player: the server takes the bears, or the store the money, and this device gives the
// goods, once.
namespace EventShopLedger {

// Before the server's first answer, and before the store opens.
void Start();

// Changes bears for the goods at that place. False when nobody answered; else the shop shows what has become of them.
Task<bool> Exchange(int place);
// Asks for the gift of whoever has all goods. Nothing when it has not come.
Task<Goods> TakeGift();

// Something was asked for in vain, or the server has still to hear that all was paid for.
bool OwesGoods();

// All that the shop shows, which may be had for money. Noted before it is paid for: so it will be given.
void NoteOffer();

// What was given since the last call, and what was added: it still wants to be seen.
Goods TakeUnseen();
void AddUnseen(const Goods& goods);

}  // namespace EventShopLedger
