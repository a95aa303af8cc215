#include "analytics/ActionEventManager.h"

#include <algorithm>

#include "engine/data/Preferences.h"
#include "foundation/Host.h"

using engine::Preferences;

namespace analytics {

static std::string ValueKey(std::string_view key) { return std::string(key) + "_Value"; }

void ActionEventManager::AddValue(std::string_view key, int value) {
  SetValue(key, Preferences::GetInt(ValueKey(key)) + value);
}

void ActionEventManager::SetValue(std::string_view key, int value) {
  Preferences::SetInt(ValueKey(key), std::max(value, Preferences::GetInt(ValueKey(key))));
}

void ActionEventManager::AddPrice(std::string_view key, float price) {
  const std::string totalKey = std::string(key) + "_TotalPrice";
  Preferences::SetFloat(totalKey, Preferences::GetFloat(totalKey) + price);
  SetValue(key, static_cast<int>(Preferences::GetFloat(totalKey) * 100));
}

struct CoinInventory {
  std::string id = "coin";
};
const std::string& ActionEventManager::CoinInventoryId() { return World::Current().Own<CoinInventory>().id; }
void ActionEventManager::SetCoinInventoryId(const std::string& inventoryId) {
  World::Current().Own<CoinInventory>().id = inventoryId;
}

}  // namespace analytics
