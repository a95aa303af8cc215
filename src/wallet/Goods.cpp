/*
 * Counts and merges lists of goods by item id.
 */
#include "wallet/Goods.h"

#include <algorithm>

int CountIn(const Goods& goods, std::string_view item) {
  int all = 0;
  // An id may occur more than once; an absent one gives 0.
  for (const auto& [id, count] : goods) all += id == item ? count : 0;
  return all;
}

void AddGoods(Goods& all, const Goods& more) {
  for (const auto& [id, count] : more) {
    // Searching anew for each entry also joins ids that are repeated in `more`.
    const auto same = std::ranges::find(all, id, &Goods::value_type::first);
    if (same == all.end())
      all.emplace_back(id, count);
    else
      same->second += count;
  }
}
