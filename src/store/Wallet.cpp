#include "store/Wallet.h"

#include <algorithm>
#include <map>

// Kept for this run only: nothing is earned yet that would have to last.
static std::map<std::string, int> items;

int Wallet::GetItemCount(const std::string& itemId) {
  const auto item = items.find(itemId);
  return item == items.end() ? 0 : item->second;
}

void Wallet::Gain(const std::string& itemId, int count, const std::string&) { items[itemId] += count; }

bool Wallet::Use(const std::string& itemId, int count, const std::string&) {
  const auto item = items.find(itemId);
  if (item == items.end() || item->second == 0) return false;
  item->second = std::max(item->second - count, 0);
  return true;
}

bool Wallet::Save(bool) { return !items.empty(); }
