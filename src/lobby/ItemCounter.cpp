/*
 * Listens to the wallet only while enabled, and reads the whole count anew whenever its item
 * changes, so what changed while it was disabled shows on the next Enabled.
 */
#include "lobby/ItemCounter.h"

#include "engine/data/Text.h"
#include "engine/draw/Text.h"
#include "wallet/Wallet.h"

void ItemCounter::Enabled() {
  Wallet::itemChangedCallback().Add(Ref(this), &ItemCounter::OnChangedItem);
  Show();
}

void ItemCounter::Disabled() { Wallet::itemChangedCallback().Remove(Ref(this), &ItemCounter::OnChangedItem); }

void ItemCounter::OnChangedItem(const InventoryItem& changed, int) {
  if (changed.id == item) Show();
}

void ItemCounter::Show() { count->SetText(engine::NumberText(std::int64_t{Wallet::GetItemCount(item)}, "#,##0")); }
