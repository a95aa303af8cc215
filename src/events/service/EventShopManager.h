#pragma once

#include <cstdint>
#include <vector>

#include "foundation/Singleton.h"

// What the server last said of the event shop, where bears found in levels are changed for goods.
struct EventShopInfo {
  enum class GoodsType : std::uint8_t { None, Coin, InfiniteHeart, InfiniteBomb, InfinitePop, InfiniteColRow };
  struct Goods {
    GoodsType type = GoodsType::None;
    int count = 0;
    int cost = 0;  // bears
    bool isBought = false;
  };
  std::vector<Goods> goods;
  int eventCoin = 0;  // bears that the player has
  // Milliseconds since 1970; 0 as long as nothing is known.
  std::int64_t eventEndTime = 0, eventClaimEndTime = 0, nextEventStartTime = 0;
  bool isRewarded = false;  // the event's gift was taken
};

class EventShopManager : public Singleton<EventShopManager> {
 public:
  EventShopInfo info;
  // After each answer of the server.
  Event<const EventShopInfo&> OnShopInfoChanged;
};
