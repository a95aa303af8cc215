#include "wallet/Wallet.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/data/Secrets.h"
#include "foundation/Guard.h"
#include "foundation/Host.h"

static constexpr const char* storageKey = "wallet_inventory";

// In the order in which they were first owned, which is that of the stored text: ["heart",5,"lumicoin",1200]
struct Wallet::Items {
  std::vector<std::pair<std::string, int>> all;
  bool isLoaded = false;

  int* Find(const std::string& id) {
    const auto item = std::ranges::find(all, id, &std::pair<std::string, int>::first);
    return item == all.end() ? nullptr : &item->second;
  }
  int& At(const std::string& id) {
    if (int* count = Find(id)) return *count;
    return all.emplace_back(id, 0).second;
  }

  // False when something of a stored text is of no use; the rest of it counts.
  bool Read(const std::string& stored) try {
    const auto text = stored.front() == '[' ? stored : engine::Secrets::Decipher(stored);
    if (!text) throw std::runtime_error("the key of this wallet is lost: the player begins anew");
    const engine::Json json = engine::Json::Parse(*text);
    const engine::Json::List& list = json.AsList();
    bool isWhole = list.size() % 2 == 0;
    for (std::size_t i = 0; i + 1 < list.size(); i += 2) try {
        int count = 0;
        engine::FromJson(list[i + 1], count);
        At(list[i].AsText()) = count;
      } catch (...) {
        LogCaught(std::source_location::current());
        isWhole = false;
      }
    return isWhole;
  }
  FAILS_WITH(false)
};

static bool IsUnlimited(int count) { return count < 0 || count == Wallet::unlimited; }

Wallet::Items& Wallet::Current() {
  Items& items = World::Current().Own<Items>();
  if (!items.isLoaded) Load();
  return items;
}

int Wallet::GetItemCount(const std::string& itemId) {
  const int* count = Current().Find(itemId);
  return count ? *count : 0;
}

void Wallet::Gain(const std::string& itemId, int count, const std::string&) {
  int& owned = Current().At(itemId);
  if (!IsUnlimited(owned)) owned = static_cast<int>(std::clamp<long long>(0LL + owned + count, 0, unlimited - 1));
  Keep();
  itemChangedCallback(itemId, count);
}

bool Wallet::Use(const std::string& itemId, int count, const std::string&) {
  int* owned = Current().Find(itemId);
  if (!owned || *owned == 0) return false;
  if (IsUnlimited(*owned)) return true;
  *owned = static_cast<int>(std::clamp<long long>(0LL + *owned - count, 0, unlimited - 1));
  Keep();
  itemChangedCallback(itemId, -count);
  return true;
}

// ---- storage ----

void Wallet::Keep() try {
  engine::Json::List list;
  for (const auto& [id, count] : Current().all) {
    list.emplace_back(id);
    list.emplace_back(count);
  }
  engine::Preferences::SetText(storageKey, engine::Secrets::Encipher(engine::Json(std::move(list)).Text()));
}
FAILS_WITH()

// What a new player begins with.
static const std::vector<std::pair<std::string, int>> beginning{
    {"lumicoin", 300}, {"heart", 5}, {"item_drill", 3}, {"item_col", 3}, {"item_row", 3}, {"item_shuffle", 3}};

// What cannot be read is set aside, since the next change takes its place.
void Wallet::Load() {
  Items& items = World::Current().Own<Items>();
  items.isLoaded = true;
  items.all = beginning;
  const std::string stored = engine::Preferences::GetText(storageKey);
  if (!stored.empty() && !items.Read(stored)) engine::Preferences::SetAside(storageKey);
}
