#pragma once

struct InventoryItem;

// What a change of the wallet brings with it: unlimited goods begin to count down, granted levels open, the star chest
// tells when it is full.
void OnChangedItem(const InventoryItem& item, int count);

// Goods that come while this is off stay in the wallet as they are. Granted levels open all the same.
void StopOnChangeItem();
void StartOnChangeItem();
