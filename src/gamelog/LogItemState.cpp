/*
 * Keeps two running totals in the preferences for each item, one for gains and one for uses, and
 * sends both with the present count. Start waits for the InitBAAS event, sets up missing totals
 * and then listens to the wallet.
 */
#include "gamelog/LogItemState.h"

#include <fmt/format.h>

#include <cstdlib>

#include "analytics/AnalyticsHelper.h"
#include "foundation/PlayerPrefs.h"
#include "platform/Platform.h"
#include "player/PathProgress.h"
#include "wallet/Wallet.h"

static std::string GainKey(const InventoryItem& item) { return fmt::format("Wallet_{}_Gain", item.id); }
static std::string UseKey(const InventoryItem& item) { return fmt::format("Wallet_{}_Use", item.id); }

void LogItemState::Start() {
  Platform::InitBAAS().Add([] {
    SetItemState();
    // Added after SetItemState, so the totals exist before the first change is added to them.
    Wallet::itemChangedCallback().Add(OnChangedItem);
  });
}

void LogItemState::SetItemState() {
  for (const InventoryItem& item : Wallet::inventory()) {
    const bool isKnown = engine::Preferences::Has(GainKey(item)) && engine::Preferences::Has(UseKey(item));
    if (isKnown) continue;
    // Each total is tested by itself, so one that exists is not overwritten. An item first seen
    // with 5 in hand starts with a gain of 5 and a use of 0.
    if (!engine::Preferences::Has(GainKey(item))) IntPlayerPrefs(GainKey(item)).Set(item.count);
    if (!engine::Preferences::Has(UseKey(item))) IntPlayerPrefs(UseKey(item)).Set(0);
    SendLog(item);
  }
}

void LogItemState::OnChangedItem(const InventoryItem& item, int count) {
  if (!item.consumable) return;
  // The sign picks the total and the amount goes in without it: -2 adds 2 to the uses.
  const IntPlayerPrefs counter(count > 0 ? GainKey(item) : UseKey(item));
  counter.Set(counter.Get() + std::abs(count));
  SendLog(item);
}

void LogItemState::SendLog(const InventoryItem& item) {
  AnalyticsHelper::LogEvent("ItemState", item.id, item.count, IntPlayerPrefs(GainKey(item)).Get(),
                            IntPlayerPrefs(UseKey(item)).Get(), PathProgress::LastLevel());
}
