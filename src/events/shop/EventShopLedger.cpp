#include "events/shop/EventShopLedger.h"

#include <fmt/format.h>

#include <algorithm>

#include "account/VantorHelper.h"
#include "events/shop/EventShopQuestion.h"
#include "events/shop/service/EventShopManager.h"
#include "foundation/PlayerPrefs.h"
#include "rewards/Claims.h"
#include "rewards/LatePrize.h"
#include "store/purchase/ProductEffects.h"
#include "time/ServerTime.h"
#include "ui/screens/SceneUIManager.h"
#include "wallet/Items.h"

using GoodsType = EventShopInfo::GoodsType;

namespace {

const Claims claims("eventShop", Where::EventShop);

// What money buys.
struct Ledger {
  std::int64_t event = 0;  // known by its end
  // Accounts that have paid for everything, and the server has not heard of it. Empty: whoever logs in first.
  std::vector<std::string> paidBy;
  Goods offer;
  std::int64_t offeredIn = 0;
};
BOOST_DESCRIBE_STRUCT(Ledger, (), (event, paidBy, offer, offeredIn))
constexpr const char* ledgerKey = "EventShop_Ledger";

struct State {
  JsonPlayerPrefs<Ledger> ledger{ledgerKey};
  Goods unseen;
};
State& Current() { return World::Current().Own<State>(); }

EventShopManager& Shop() { return EventShopManager::Instance(); }

// A new event has a debt of its own. What money would buy stays: its payment may be on the way.
Ledger Read() {
  Ledger ledger = Current().ledger.Get();
  const std::int64_t event = Shop().info.eventClaimEndTime;
  if (event != 0 && event != ledger.event)
    ledger = {.event = event, .offer = std::move(ledger.offer), .offeredIn = ledger.offeredIn};
  return ledger;
}
void Write(const Ledger& ledger) { Current().ledger.Set(ledger); }

std::string Me() { return VantorHelper::UserId().value_or(""); }
bool IsAllPaid(const Ledger& ledger) { return std::ranges::any_of(ledger.paidBy, VantorHelper::IsMine); }

// ---- goods ----

const char* ItemOf(GoodsType type) {
  switch (type) {
    case GoodsType::Coin: return Item::Coins;
    case GoodsType::InfiniteHeart: return Item::UnlimitedLives;
    case GoodsType::InfiniteBomb: return Item::UnlimitedBombs;
    case GoodsType::InfinitePop: return Item::UnlimitedWindmills;
    case GoodsType::InfiniteColRow: return Item::UnlimitedRockets;
    default: return "";
  }
}

Goods GoodsOf(GoodsType type, int count) {
  const std::string id = ItemOf(type);
  return id.empty() || count <= 0 ? Goods() : Goods{{id, count}};
}

void TakeOffer(Ledger& ledger) {
  ledger.offer.clear();
  ledger.offeredIn = ledger.event;
  for (const EventShopInfo::Goods& goods : Shop().info.Shown())
    AddGoods(ledger.offer, GoodsOf(goods.type, goods.count));
}

// ---- what is asked for ----

// Goods by their places, and the gift: "1787000000000/3", "1787000000000/gift".
std::string IdOf(std::int64_t event, int place) { return fmt::format("{}/{}", event, place); }
std::string IdOfGift(std::int64_t event) { return fmt::format("{}/gift", event); }

Answer AnswerOf(const EventShopManager::Exchange& answer, bool isTaken) {
  if (!answer.isReceived) return {};
  return {answer.isSuccess ? Said::Yes : isTaken ? Said::TakenBefore : Said::No, GoodsOf(answer.type, answer.count)};
}

Task<Answer> AskForGoods(int place) {
  const auto answer = co_await Shop().RequestBuyGoods(place);
  co_return AnswerOf(answer, Shop().info.goods.at(static_cast<std::size_t>(place)).isBought);
}

// The server gives its gift to whoever has everything: so it must hear of a payment first. Once the event is over, it
// would take that for one in the next.
Task<Answer> AskForGift() {
  if (IsAllPaid(Read())) {
    if (ServerTime::Now().UnixMilliseconds() >= Shop().info.eventClaimEndTime) co_return Answer{};
    if (!co_await Shop().RequestGetAllGoodsByIAP()) co_return Answer{};
    Ledger ledger = Read();
    std::erase_if(ledger.paidBy, VantorHelper::IsMine);
    Write(ledger);
  }
  const auto answer = co_await Shop().RequestGetReward();
  co_return AnswerOf(answer, Shop().info.isRewarded);
}

Task<Goods> CollectGift() {
  const Answer answer = co_await claims.Collect({{IdOfGift(Read().event)}}, AskForGift);
  co_return answer.goods;
}
Task<> TakeLateGift() { ShowLate("Event Shop", co_await CollectGift()); }
// Then the chest opens before his eyes, once all that he has paid for has landed.
bool IsShopOpen() {
  return SceneUIManager::HasInstance() && SceneUIManager::Instance()->GetUIBase(EventShopQuestion{}.screen);
}

// ---- what the server shows ----

// Whoever has paid for everything has it, also while the server has not heard of it.
void ShowAsBought() {
  for (EventShopInfo::Goods& goods : Shop().info.goods) goods.isBought = true;
}

// With a new event all debts of the old one are void. What the gift is stands only in the answer to its question.
Answer LookAt(const Claim& claim) {
  const EventShopInfo& info = Shop().info;
  if (claim.id == IdOfGift(info.eventClaimEndTime)) return {};
  for (std::size_t i = 0; i < info.goods.size(); ++i)
    if (claim.id == IdOf(info.eventClaimEndTime, static_cast<int>(i)))
      return {info.goods[i].isBought ? Said::TakenBefore : Said::Nothing,
              GoodsOf(info.goods[i].type, info.goods[i].count)};
  return {Said::No};
}

void Settle(const EventShopInfo& info) {
  Ledger ledger = Read();
  if (IsAllPaid(ledger)) ShowAsBought();
  if (ledger.offer.empty()) TakeOffer(ledger);
  Write(ledger);
  for (const Claim& claim : claims.Settle(LookAt)) AddGoods(Current().unseen, claim.goods);
  const auto standing = claims.Standing();
  const bool isAnswerLost = info.isRewarded && std::ranges::count(standing, IdOfGift(ledger.event), &Claim::id) > 0;
  if (isAnswerLost || (IsAllPaid(ledger) && !IsShopOpen())) TakeLateGift().Forget();
}

// Money buys everything, bought before or not: what bears were to buy comes with it. A payment that took until the next
// event brings the goods of its own, and leaves the new one alone.
Goods SellAll() {
  Ledger ledger = Read();
  if (ledger.offer.empty()) throw std::runtime_error("nobody knows yet what the event shop sells");
  if (ledger.offeredIn != ledger.event) return ledger.offer;
  claims.Settle([](const Claim& claim) { return Answer{claim.id.ends_with("/gift") ? Said::Nothing : Said::No}; });
  if (!IsAllPaid(ledger)) ledger.paidBy.push_back(Me());
  Write(ledger);
  ShowAsBought();
  return ledger.offer;
}

// Earlier versions also noted there what they had asked for, and not who had paid.
struct EarlyLedger {
  std::int64_t event = 0;
  bool isAllPaid = false;
  std::vector<int> asked;
  bool isGiftAsked = false;
};
BOOST_DESCRIBE_STRUCT(EarlyLedger, (), (event, isAllPaid, asked, isGiftAsked))

void TakeOverNotes() {
  const EarlyLedger early = JsonPlayerPrefs<EarlyLedger>(ledgerKey).Get();
  std::vector<Claim> notes;
  for (const int place : early.asked) notes.push_back({IdOf(early.event, place)});
  if (early.isGiftAsked) notes.push_back({IdOfGift(early.event)});
  if (notes.empty() && !early.isAllPaid) return;
  claims.TakeOver(notes);
  Ledger ledger = Current().ledger.Get();
  if (early.isAllPaid) ledger.paidBy.push_back(Me());
  Write(ledger);
}

}  // namespace

void EventShopLedger::Start() {
  TakeOverNotes();
  Shop().OnShopInfoChanged.Add(Settle);
  ProductEffects::Current().Add("reziduderuv", SellAll);
}

Task<bool> EventShopLedger::Exchange(int place) {
  const Answer answer = co_await claims.Collect({{IdOf(Read().event, place)}}, [place] { return AskForGoods(place); });
  AddGoods(Current().unseen, answer.goods);
  co_return answer.said != Said::Nothing;
}

Task<Goods> EventShopLedger::TakeGift() {
  const Goods gift = co_await CollectGift();
  AddGoods(Current().unseen, gift);
  co_return gift;
}

bool EventShopLedger::OwesGoods() { return IsAllPaid(Read()) || !claims.Standing().empty(); }

void EventShopLedger::NoteOffer() {
  Ledger ledger = Read();
  TakeOffer(ledger);
  Write(ledger);
}

Goods EventShopLedger::TakeUnseen() { return std::exchange(Current().unseen, {}); }
void EventShopLedger::AddUnseen(const Goods& goods) { AddGoods(Current().unseen, goods); }
