#include "wallet/Wallet.h"

#include <algorithm>
#include <array>
#include <map>
#include <optional>
#include <sstream>

#include "analytics/ActionEventManager.h"
#include "analytics/AnalyticsHelper.h"
#include "engine/data/Codecs.h"
#include "engine/data/Preferences.h"
#include "engine/data/Secrets.h"
#include "engine/data/Text.h"
#include "foundation/Assertion.h"
#include "foundation/Host.h"
#include "foundation/TSNLogger.h"
#include "platform/JsonExtensions.h"
#include "wallet/MercanScriptable.h"
#include "wallet/StoreCryptoUtility.h"

using engine::Preferences;

// It lies there twice, each time with a check.
static constexpr std::array storageKeys{"wallet_inventory", "wallet_inventory.copy"};
// Wallets that could not be read, one a line: the device had another id then, or has none now.
static constexpr const char* unreadableKey = "wallet_inventory.unreadable";

static constexpr int most = InventoryItem::unlimited - 1;

class Wallet::Store {
 public:
  std::deque<InventoryItem> items;  // in the order in which they came; none ever leaves
  Event<const InventoryItem&, int> itemChanged;
  Event<> loadingDone;
  bool isLoaded = false, hasBegunAnew = false;

  InventoryItem* Find(const std::string& id) {
    const auto item = std::ranges::find(items, id, &InventoryItem::id);
    return item == items.end() ? nullptr : &*item;
  }
  // With what the catalogue gives to begin with, if it was never there.
  InventoryItem& At(const std::string& id);

  void Load();
  void Take(const Goods& counts, bool ignoreChangedEvent);
  std::string Text() const;
  void Keep() const {
    const std::string stored = engine::WithCheck(StoreCryptoUtility::Encrypt(Text()));
    for (const char* key : storageKeys) Preferences::SetText(key, stored);
  }

  void Changed(const InventoryItem& item, int count) {
    Keep();
    itemChanged(item, count);
  }
};

Wallet::Store& Wallet::Current() {
  Store& store = World::Current().Own<Store>();
  if (!store.isLoaded) store.Load();
  return store;
}

InventoryItem& Wallet::Store::At(const std::string& id) {
  if (InventoryItem* item = Find(id)) return *item;
  const InventoryItem* known = MercanScriptable::Instance().GetInventoryItemByID(id);
  Assertion::Check(known, "Inventory Item Not Found : " + id);
  InventoryItem& item = items.emplace_back(known ? *known : InventoryItem{.id = id, .hidden = false});
  if (item.IsInfinite()) item.count = InventoryItem::unlimited;
  return item;
}

// ---- who is told ----

// What one is worth, to the hundredth of a cent, halves to the even digit.
static float UnitPrice(const InventoryItem& item) { return engine::RoundToEven(item.unitPrice * 10000) / 10000; }

static void CountMoney(const char* counter, const InventoryItem& item, int count) {
  if (item.id == ActionEventManager::CoinInventoryId())
    ActionEventManager::AddPrice(counter, UnitPrice(item) * static_cast<float>(count));
}

static void ReportGain(const InventoryItem& item, int count, const std::string& where, bool isProduct) {
  if (where == "restore") return;
  const auto log =
      where == "iap" || (where == "recovery" && isProduct) ? AnalyticsHelper::LogItemBuy : AnalyticsHelper::LogItemEarn;
  log(item.id, count, item.count, where, UnitPrice(item));
  CountMoney("AEO_GETC", item, count);
}

static void ReportUse(const InventoryItem& item, int count, const std::string& where) {
  Assertion::Check(where != "iap", "WalletInstance.Use where is iap!!");
  if (where == "restore_expired") return;
  AnalyticsHelper::LogItemUse(item.id, count, item.count, where, UnitPrice(item));
  CountMoney("AEO_USEC", item, count);
}

// ---- what is there ----

const InventoryItem* Wallet::Get(const std::string& id) { return Current().Find(id); }
const std::deque<InventoryItem>& Wallet::inventory() { return Current().items; }

int Wallet::GetItemCount(const std::string& id) {
  const InventoryItem* item = Get(id);
  return item ? item->count : 0;
}

bool Wallet::hasBegunAnew() { return Current().hasBegunAnew; }

bool Wallet::hasNonConsumable() {
  return std::ranges::any_of(inventory(), [](const InventoryItem& item) { return !item.consumable && item.count > 0; });
}

Event<const InventoryItem&, int>& Wallet::itemChangedCallback() { return Current().itemChanged; }
Event<>& Wallet::loadingDoneCallback() { return Current().loadingDone; }

// ---- what comes and goes ----

static int Sum(int count, int more) { return static_cast<int>(std::clamp(std::int64_t{count} + more, {}, {most})); }

void Wallet::Gain(const std::string& id, int count, const std::string& where) {
  if (count < 0) return Assertion::Check(false, "Nobody gains less than nothing: " + id);
  Store& store = Current();
  InventoryItem& item = store.At(id);
  if (!item.IsInfinite()) item.count = Sum(item.count, count);
  store.Changed(item, count);
  ReportGain(item, count, where, false);
}

void Wallet::Gain(const ShopItem& product, const std::string& where) {
  Store& store = Current();
  for (const auto& [id, count] : product.rewards) {
    InventoryItem& item = store.At(id);
    if (InventoryItem::IsInfinite(count))
      item.count = count;
    else if (!item.IsInfinite())
      item.count = Sum(item.count, count);
    store.Changed(item, count);
    ReportGain(item, count, where, true);
  }
}

bool Wallet::Use(const std::string& id, int count, const std::string& where) {
  Store& store = Current();
  InventoryItem* item = store.Find(id);
  if (!item || item->count == 0 || count < 0) return false;
  if (item->IsInfinite()) return true;
  item->count = Sum(item->count, -count);
  store.Changed(*item, -count);
  ReportUse(*item, count, where);
  return true;
}

void Wallet::Refund(const ShopItem& product) {
  Store& store = Current();
  for (const auto& [id, count] : product.rewards) {
    InventoryItem* item = store.Find(id);
    if (!item) continue;
    if (!InventoryItem::IsInfinite(count)) {
      if (!item->IsInfinite()) item->count = Sum(item->count, -count);
    } else if (const InventoryItem* known = MercanScriptable::Instance().GetInventoryItemByID(id)) {
      item->count = known->count;
    }
    store.Changed(*item, -count);
  }
}

// ---- storage ----

// Whatever is no item with its count is left out, and the rest still counts.
static std::optional<Goods> Read(const std::string& text) {
  const auto list = JsonExtensions::arrayListFromJson(text);
  if (!list) return std::nullopt;
  Goods counts;
  for (std::size_t i = 0; i < list->size(); ++i) {
    const engine::Json *id = &(*list)[i], *count = i + 1 < list->size() ? id + 1 : nullptr;
    if (id->IsText() && count && count->IsInteger() && std::in_range<int>(count->AsInteger())) {
      counts.emplace_back(id->AsText(), static_cast<int>(count->AsInteger()));
      ++i;
    } else {
      TSNLogger::LogWarning("The wallet holds something that is no item with its count: " + id->Text());
    }
  }
  return counts;
}

static std::optional<Goods> ReadStored(const std::string& stored) {
  if (const auto plain = Read(stored)) return plain;  // the device had no id then
  if (const auto text = StoreCryptoUtility::Decrypt(stored))
    if (const auto counts = Read(*text)) return counts;
  if (const auto text = engine::Secrets::Decipher(stored)) return Read(*text);  // from before the device's id was asked
  return std::nullopt;
}

// The first that is whole. An older one has neither a copy nor a check.
static std::string Stored() {
  for (const char* key : storageKeys)
    if (const auto whole = engine::Checked(Preferences::GetText(key))) return *whole;
  return Preferences::GetText(storageKeys[0]);
}

// Of the two, one is lost or damaged; or the wallet is from a time when there was one.
static bool LacksOne() {
  const auto isWhole = [](const char* key) { return engine::Checked(Preferences::GetText(key)).has_value(); };
  return !Stored().empty() && !std::ranges::all_of(storageKeys, isWhole);
}

// Endless is more than any number.
static bool IsLess(int a, int b) { return static_cast<unsigned>(a) < static_cast<unsigned>(b); }

// A start without the device's id cannot read the wallet, and begins another. Once the old one can be read again, the
// player has the larger count of each item.
void Wallet::Store::Load() {
  isLoaded = true;
  for (const InventoryItem& item : MercanScriptable::Instance().inventoryItems)
    if (item.consumable) At(item.id);

  const std::string unreadable = Preferences::GetText(unreadableKey);
  std::istringstream wallets(unreadable + Stored());
  std::map<std::string, int> counts;
  std::string stillUnreadable;
  for (std::string wallet; std::getline(wallets, wallet);) {
    const auto read = ReadStored(wallet);
    if (!read) stillUnreadable += wallet + '\n';
    for (const auto& [id, count] : read.value_or(Goods()))
      if (const auto [there, isNew] = counts.emplace(id, count); !isNew)
        there->second = std::max(there->second, count, IsLess);
  }
  Take({counts.begin(), counts.end()}, false);
  if (stillUnreadable != unreadable) {
    hasBegunAnew = stillUnreadable.size() > unreadable.size();
    if (!hasBegunAnew)
      TSNLogger::LogWarning("A wallet that had been set aside can be read again.");
    else
      TSNLogger::Critical({"the wallet cannot be read with this device's id and is set aside"});
    Preferences::SetText(unreadableKey, stillUnreadable);
    Keep();
  } else if (LacksOne()) {
    Keep();
  }
}

// What the catalogue does not know is dropped.
void Wallet::Store::Take(const Goods& counts, bool ignoreChangedEvent) {
  for (const auto& [id, count] : counts) {
    if (!Find(id) && !MercanScriptable::Instance().GetInventoryItemByID(id)) {
      TSNLogger::LogWarning("Wallet.Load ItemID Not Found : " + id);
      continue;
    }
    InventoryItem& item = At(id);
    item.count = count;
    if (!ignoreChangedEvent) itemChanged(item, count);
  }
  loadingDone();
}

std::string Wallet::Store::Text() const {
  engine::Json::List list;
  for (const InventoryItem& item : items) {
    list.emplace_back(item.id);
    list.emplace_back(item.count);
  }
  return engine::Json(std::move(list)).Text();
}

std::string Wallet::ToJson() { return Current().Text(); }

void Wallet::LoadFromJson(const std::string& json, bool ignoreChangedEvent) {
  Store& store = Current();
  store.Take(Read(json).value_or(Goods()), ignoreChangedEvent);
  store.Keep();
}
