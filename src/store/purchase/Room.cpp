/*
 * Hooks the purchase record in ahead of login and the store in for the player.
 */
#include "foundation/Room.h"

#include "store/purchase/PurchaserRecord.h"
#include "store/purchase/StoreStart.h"

namespace rooms {
// A const at namespace scope is private to its file unless it is declared extern.
extern const Room storePurchase{.beforeLogin = {PurchaserRecord::Start}, .player = {StartStore}};
}
