/*
 * Asks the server about the event shop and copies its answers into info. Each request builds its
 * message through Ask, returns false or an empty Exchange without touching info when no reply
 * comes, and otherwise updates the fields that reply carries. OnShopInfoChanged goes out last, so
 * that its listeners see the whole answer.
 */
#include "events/shop/service/EventShopManager.h"

#include "events/EventRequest.h"
#include "events/shop/service/EventShop.fbs.h"

using GoodsType = EventShopInfo::GoodsType;

// The response type cannot be deduced, so the caller names it; the rest follows from the
// arguments.
template <class Response, class Create, class... Values>
static auto Ask(Create create, const char* operation, Values... values) {
  return EventRequest<Response>(create, "EventShopUrl", std::string("eventShop_v2/") + operation, values...);
}

// An answer without a shop leaves the goods as they are.
static void Take(const eventShop::Shop* shop, std::vector<EventShopInfo::Goods>& goods) {
  if (!shop) return;
  // A shop that comes without a list empties the goods; a new list replaces the old one rather
  // than adding to it.
  goods.clear();
  if (!shop->goods()) return;
  for (const eventShop::Goods* one : *shop->goods())
    goods.push_back({static_cast<GoodsType>(one->type()), one->count(), one->cost(), one->bought()});
}

// Unbought goods for 10 and 20 bears with 12 in hand leave 18; with 35 in hand the result is -5.
int EventShopManager::GetRemainCoins() const {
  int cost = 0;
  for (const EventShopInfo::Goods& goods : info.Shown())
    if (!goods.isBought) cost += goods.cost;
  return cost - info.eventCoin;
}

Task<bool> EventShopManager::RequestGetEventShopState() {
  const auto reply = co_await Ask<eventShop::GetStateResp>(eventShop::CreateGetStateReqDirect, "getEventShopState");
  if (!reply) co_return false;
  Take(reply->shop(), info.goods);
  info.eventCoin = reply->event_coin();
  info.eventEndTime = reply->event_end_time();
  info.eventClaimEndTime = reply->event_claim_end_time();
  info.nextEventStartTime = reply->next_event_start_time();
  info.isRewarded = reply->rewarded();
  OnShopInfoChanged(info);
  co_return true;
}

Task<EventShopManager::Exchange> EventShopManager::RequestBuyGoods(int goodsIdx) {
  const auto reply = co_await Ask<eventShop::BuyGoodsResp>(eventShop::CreateBuyGoodsReqDirect, "buyGoods",
                                                           static_cast<std::uint8_t>(goodsIdx));
  if (!reply) co_return Exchange();
  info.eventCoin = reply->event_coin();
  const auto place = static_cast<std::size_t>(goodsIdx);
  // Marked here because the reply may come without a shop. If it has one, Take then replaces the
  // mark with the server's own list.
  if (reply->is_success() && place < info.goods.size()) info.goods[place].isBought = true;
  Take(reply->shop(), info.goods);
  OnShopInfoChanged(info);
  co_return Exchange{true, reply->is_success(), static_cast<GoodsType>(reply->goods_type()), reply->goods_count()};
}

Task<EventShopManager::Exchange> EventShopManager::RequestGetReward() {
  const auto reply = co_await Ask<eventShop::GetRewardResp>(eventShop::CreateGetRewardReqDirect, "getReward");
  if (!reply) co_return Exchange();
  info.isRewarded = reply->rewarded();
  OnShopInfoChanged(info);
  co_return Exchange{true, reply->is_success(), static_cast<GoodsType>(reply->reward_type()), reply->reward_count()};
}

Task<bool> EventShopManager::RequestGetEventCoin(int earnEventCoin) {
  const auto reply = co_await Ask<eventShop::GetEventCoinResp>(eventShop::CreateGetEventCoinReqDirect, "getEventCoin",
                                                               static_cast<std::int16_t>(earnEventCoin));
  if (!reply) co_return false;
  // Taken before eventCoin is overwritten: 12 bears known and 17 in the answer make 5.
  CurrCollectCoinCount = reply->event_coin() - info.eventCoin;
  info.eventCoin = reply->event_coin();
  OnShopInfoChanged(info);
  co_return true;
}

Task<bool> EventShopManager::RequestGetAllGoodsByIAP() {
  const auto reply =
      co_await Ask<eventShop::GetAllGoodsResp>(eventShop::CreateGetAllGoodsReqDirect, "getAllGoodsByIAP");
  if (!reply) co_return false;
  Take(reply->shop(), info.goods);
  OnShopInfoChanged(info);
  co_return true;
}
