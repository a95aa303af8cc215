#pragma once

#include <string>
#include <vector>

#include "rewards/Claims.h"

// A prize whose answer was lost, and which has been paid by itself since.
struct LatePrize {
  std::string from;  // what it was won in, as the player knows it
  Goods goods;
};

// The lobby shows what the wallet has already.
inline Event<const LatePrize&>& OnLatePrize() { return World::Current().Own<Event<const LatePrize&>>(); }

inline void ShowLate(const std::string& from, const Goods& goods) {
  if (!goods.empty()) OnLatePrize()({from, goods});
}
inline void ShowLate(const std::string& from, const std::vector<Claim>& paid) {
  Goods goods;
  for (const Claim& claim : paid) AddGoods(goods, claim.goods);
  ShowLate(from, goods);
}
