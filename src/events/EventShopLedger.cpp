#include "events/EventShopLedger.h"

#include <algorithm>

#include "events/service/EventShopManager.h"
#include "foundation/PlayerPrefs.h"
#include "rewards/EarnAndSpend.h"
#include "store/purchase/ProductEffects.h"

using GoodsType = EventShopInfo::GoodsType;

namespace {

struct Ledger {
  std::int64_t event = 0;  // known by its end
  std::vector<int> asked;  // places of goods that bears were to buy
  bool isGiftAsked = false;
  bool isAllPaid = false;  // with money, and the server has not heard of it
  Goods offer;             // what money would buy
  std::int64_t offeredIn = 0;
};
BOOST_DESCRIBE_STRUCT(Ledger, (), (event, asked, isGiftAsked, isAllPaid, offer, offeredIn))

struct State {
  JsonPlayerPrefs<Ledger> ledger{"EventShop_Ledger"};
  Goods unseen;
  std::optional<int> asking;  // the place of the goods that are being asked for
  bool isTakingGift = false;
};
State& Current() { return World::Current().Own<State>(); }

EventShopManager& Shop() { return EventShopManager::Instance(); }

// With a new event all debts of the old one are void. What money would buy stays: its payment may be on the way.
Ledger Read() {
  Ledger ledger = Current().ledger.Get();
  const std::int64_t event = Shop().info.eventClaimEndTime;
  if (event != 0 && event != ledger.event)
    ledger = {.event = event, .offer = std::move(ledger.offer), .offeredIn = ledger.offeredIn};
  return ledger;
}
void Write(const Ledger& ledger) { Current().ledger.Set(ledger); }
bool WriteForGood(const Ledger& ledger) {
  engine::Preferences::Scope note;
  Write(ledger);
  return note.End();
}

// ---- giving ----

const char* ItemOf(GoodsType type) {
  switch (type) {
    case GoodsType::Coin: return "lumicoin";
    case GoodsType::InfiniteHeart: return "infinity_heart";
    case GoodsType::InfiniteBomb: return "infinity_booster_bomb";
    case GoodsType::InfinitePop: return "infinity_booster_pop";
    case GoodsType::InfiniteColRow: return "infinity_booster_colrow";
    default: return "";
  }
}

void Add(Goods& goods, const std::string& id, int count) {
  const auto same = std::ranges::find(goods, id, &Goods::value_type::first);
  if (same == goods.end())
    goods.emplace_back(id, count);
  else
    same->second += count;
}

void Give(GoodsType type, int count) {
  const std::string id = ItemOf(type);
  if (id.empty() || count <= 0) return;
  Earn(Where::EventShop, {{id, count}});
  Add(Current().unseen, id, count);
}

void TakeOffer(Ledger& ledger) {
  ledger.offer.clear();
  ledger.offeredIn = ledger.event;
  for (const EventShopInfo::Goods& goods : Shop().info.Shown())
    if (goods.type != GoodsType::None) Add(ledger.offer, ItemOf(goods.type), goods.count);
}

// What was taken before and never asked for from here has been given elsewhere.
bool IsOurs(const EventShopManager::Exchange& answer, bool wasAsked, bool isTaken) {
  return answer.isSuccess || (wasAsked && isTaken);
}

// ---- what the server shows ----

// Whoever has paid for everything has it, also while the server has not heard of it.
void ShowAsBought() {
  for (EventShopInfo::Goods& goods : Shop().info.goods) goods.isBought = true;
}

void Settle(const EventShopInfo& info) {
  Ledger ledger = Read();
  if (ledger.isAllPaid) ShowAsBought();
  if (ledger.offer.empty()) TakeOffer(ledger);
  std::erase_if(ledger.asked, [&](int place) {
    const auto index = static_cast<std::size_t>(place);
    const bool isBought = index < info.goods.size() && info.goods[index].isBought && place != Current().asking;
    if (isBought) Give(info.goods[index].type, info.goods[index].count);
    return isBought;
  });
  Write(ledger);
  if (ledger.isGiftAsked && info.isRewarded) EventShopLedger::TakeGift().Forget();
}

// Money buys everything, bought before or not. A payment that took until the next event brings the goods of its own,
// and leaves the new one alone.
Goods SellAll() {
  Ledger ledger = Read();
  if (ledger.offer.empty()) throw std::runtime_error("nobody knows yet what the event shop sells");
  if (ledger.offeredIn != ledger.event) return ledger.offer;
  ledger.asked.clear();
  ledger.isAllPaid = true;
  Write(ledger);
  ShowAsBought();
  return ledger.offer;
}

Task<bool> ReportPayment() {
  if (!co_await Shop().RequestGetAllGoodsByIAP()) co_return false;
  Ledger ledger = Read();
  ledger.isAllPaid = false;
  Write(ledger);
  co_return true;
}

Task<Goods> AskForGift() {
  if (Read().isAllPaid && !co_await ReportPayment()) co_return Goods();
  Ledger ledger = Read();
  const bool wasAsked = std::exchange(ledger.isGiftAsked, true);
  if (!WriteForGood(ledger)) co_return Goods();
  const auto answer = co_await Shop().RequestGetReward();
  if (!answer.isReceived) co_return Goods();
  const bool isOurs = IsOurs(answer, wasAsked, Shop().info.isRewarded);
  ledger = Read();
  ledger.isGiftAsked = false;
  Write(ledger);
  if (!isOurs) co_return Goods();
  Give(answer.type, answer.count);
  co_return Goods{{ItemOf(answer.type), answer.count}};
}

}  // namespace

void EventShopLedger::Start() {
  Shop().OnShopInfoChanged.Add(Settle);
  ProductEffects::Current().Add("reziduderuv", SellAll);
}

Task<bool> EventShopLedger::Exchange(int place) {
  Ledger ledger = Read();
  const bool wasAsked = std::ranges::find(ledger.asked, place) != ledger.asked.end();
  if (!wasAsked) ledger.asked.push_back(place);
  if (!WriteForGood(ledger)) co_return false;
  Current().asking = place;
  const auto answer = co_await Shop().RequestBuyGoods(place);
  Current().asking.reset();
  if (!answer.isReceived) co_return false;
  ledger = Read();
  std::erase(ledger.asked, place);
  Write(ledger);
  if (IsOurs(answer, wasAsked, Shop().info.goods.at(static_cast<std::size_t>(place)).isBought))
    Give(answer.type, answer.count);
  co_return true;
}

Task<Goods> EventShopLedger::TakeGift() {
  if (std::exchange(Current().isTakingGift, true)) co_return Goods();
  Goods gift = co_await AskForGift();
  Current().isTakingGift = false;
  co_return gift;
}

void EventShopLedger::NoteOffer() {
  Ledger ledger = Read();
  TakeOffer(ledger);
  Write(ledger);
}

Goods EventShopLedger::TakeUnseen() { return std::exchange(Current().unseen, {}); }
void EventShopLedger::AddUnseen(const Goods& goods) {
  for (const auto& [id, count] : goods) Add(Current().unseen, id, count);
}
