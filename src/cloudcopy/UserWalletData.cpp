#include "cloudcopy/UserWalletData.h"

#include <algorithm>
#include <map>

#include "engine/data/Json.h"
#include "wallet/Items.h"
#include "wallet/MercanScriptable.h"
#include "wallet/Wallet.h"

// By their names, so that two wallets with the same items are the same text.
using Counts = std::map<std::string, int>;

static Counts CountsIn(const std::string& record) {
  Counts counts;
  const engine::Json json = engine::Json::Parse(record);
  const engine::Json::List& list = json.AsList();
  for (std::size_t i = 0; i + 1 < list.size(); i += 2)
    if (list[i].IsText() && list[i + 1].IsInteger() && std::in_range<int>(list[i + 1].AsInteger()))
      counts[list[i].AsText()] = static_cast<int>(list[i + 1].AsInteger());
  return counts;
}
static std::string TextOf(const Counts& counts) {
  engine::Json::List list;
  for (const auto& [id, count] : counts) {
    list.emplace_back(id);
    list.emplace_back(count);
  }
  return engine::Json(std::move(list)).Text();
}

// A wallet that has begun anew has spent nothing: what it lacks is not to leave the account, too.
UserWalletDataConverter::UserWalletDataConverter() {
  if (Wallet::hasBegunAnew()) vantor::CopyNotes::Current().Forget();
}

std::string UserWalletDataConverter::LoadFromClient() const {
  Counts counts;
  for (const InventoryItem& item : Wallet::inventory())
    counts[item.id] = item.IsInfinite() ? InventoryItem::unlimited : item.count;
  return TextOf(counts);
}

void UserWalletDataConverter::SaveToClient(const std::string& record) { Wallet::LoadFromJson(record, true); }

std::optional<std::string> UserWalletDataConverter::Read(const std::string& foreign) const try {
  Counts counts = CountsIn(foreign);
  std::erase_if(counts, [](const auto& item) {
    return item.second < 0 || !MercanScriptable::Instance().GetInventoryItemByID(item.first);
  });
  return TextOf(counts);
} catch (const engine::JsonError&) {
  return std::nullopt;
}

// What lasts was paid for here, and only some stores bring it back by themselves.
void UserWalletDataConverter::MakeRoom() {
  Counts counts;
  for (const InventoryItem& item : Wallet::inventory())
    if (item.consumable) counts[item.id] = 0;
  Wallet::LoadFromJson(TextOf(counts), true);
}

// What is new to both sides since they agreed is as much as either has. Lives fill by themselves: those that came on
// two devices are the same ones.
static int Joined(const std::string& id, int theirs, int ours, std::optional<int> agreed) {
  if (!agreed) return std::max(theirs, ours);
  if (ours == agreed) return theirs;
  if (theirs == agreed || id == Item::Lives) return ours;
  if (InventoryItem::IsInfinite(theirs) || InventoryItem::IsInfinite(ours)) return InventoryItem::unlimited;
  const std::int64_t before = InventoryItem::IsInfinite(*agreed) ? 0 : *agreed;
  return static_cast<int>(
      std::clamp<std::int64_t>(std::int64_t{theirs} + ours - before, 0, InventoryItem::unlimited - 1));
}

std::string UserWalletDataConverter::Join(const std::string& theirs, const std::string& ours,
                                          const std::optional<std::string>& agreed) const {
  Counts joined = CountsIn(ours);
  const Counts before = agreed ? CountsIn(*agreed) : Counts();
  for (const auto& [id, count] : CountsIn(theirs)) {
    const auto here = joined.emplace(id, 0).first;
    const auto known = before.find(id);
    here->second = Joined(id, count, here->second, known == before.end() ? std::nullopt : std::optional(known->second));
  }
  return TextOf(joined);
}
