#pragma once

#include <algorithm>
#include <cstdint>
#include <span>
#include <vector>

#include "foundation/Host.h"
#include "foundation/Singleton.h"

// What the server last said of the event shop, where bears found in levels are changed for goods.
struct EventShopInfo {
  enum class GoodsType : std::uint8_t { None, Coin, InfiniteHeart, InfiniteBomb, InfinitePop, InfiniteColRow };
  struct Goods {
    GoodsType type = GoodsType::None;
    int count = 0;  // minutes of what is unlimited
    int cost = 0;   // bears
    bool isBought = false;
  };
  std::vector<Goods> goods;
  // Only so many are shown and counted.
  static constexpr std::size_t shownGoods = 6;
  std::span<const Goods> Shown() const { return std::span(goods).first(std::min(goods.size(), shownGoods)); }
  int eventCoin = 0;  // bears that the player has
  // Milliseconds since 1970; 0 as long as nothing is known. Goods can be had until the second.
  std::int64_t eventEndTime = 0, eventClaimEndTime = 0, nextEventStartTime = 0;
  bool isRewarded = false;  // the event's gift was taken
};

// The client of the event shop. It grants nothing.
class EventShopManager : public Singleton<EventShopManager> {
 public:
  using LivesLong = void;

  EventShopInfo info;
  // After each answer of the server.
  Event<const EventShopInfo&> OnShopInfoChanged;

  // Bears that have come since the lobby last showed some.
  int CurrCollectCoinCount = 0;
  void ClearCollectCoinCount() { CurrCollectCoinCount = 0; }

  // Bears that are still wanted for the goods that are shown. Nothing more is needed from 0 down.
  int GetRemainCoins() const;

  // ---- questions in the player's name. False: nobody answered, and nothing has changed ----

  struct Exchange {
    bool isReceived = false, isSuccess = false;
    EventShopInfo::GoodsType type = EventShopInfo::GoodsType::None;
    int count = 0;
  };
  Task<bool> RequestGetEventShopState();
  Task<Exchange> RequestBuyGoods(int goodsIdx);
  // The gift for whoever has all goods.
  Task<Exchange> RequestGetReward();
  // Reports bears that were found.
  Task<bool> RequestGetEventCoin(int earnEventCoin);
  // Reports that all goods were bought for money.
  Task<bool> RequestGetAllGoodsByIAP();
};
