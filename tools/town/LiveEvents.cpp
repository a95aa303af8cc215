// The events of the week, which end on Monday: the shop for bears, and the treasure hunt. `--event claim` plays the
// last days, in which the shop still sells but no bears are found.

#include <array>
#include <utility>

#include "engine/data/Text.h"
#include "events/shop/service/EventShop.fbs.h"
#include "events/treasure/service/TreasureHunt.fbs.h"
#include "tools/town/Tables.h"

namespace town {

template <class T>
using Offset = flatbuffers::Offset<T>;

// The integer division drops the part of the day that has passed, which gives the last midnight in
// UTC, in milliseconds.
static std::int64_t Midnight(const Visit& visit) {
  constexpr std::int64_t day = 86'400'000;
  return visit.now.UnixMilliseconds() / day * day;
}
// The first of January 1970 was a Thursday, so day 4 was a Monday. On day 6, a Wednesday, this
// gives 6 + 7 - (6 - 4) % 7 = 11, the Monday after. On a Monday it gives the one a week later, so
// the result always lies ahead.
static std::int64_t NextMonday(const Visit& visit) {
  constexpr std::int64_t day = 86'400'000, firstMonday = 4 * day;  // of 1970
  return Midnight(visit) + 7 * day - (Midnight(visit) - firstMonday) % (7 * day);
}

// ---- the shop ----

namespace {

using eventShop::GoodsType;

// How much of it one gets, and its price in bears.
struct Stock {
  GoodsType type;
  std::int16_t count, cost;
};
// The position is what the game sends as goods_idx and also the place in Customer::bought.
// Reordering would change the meaning of saved rows, and another size needs another "000000" in
// Enter. All six together cost 155 bears.
constexpr std::array stock{Stock{GoodsType::Coin, 100, 15},         Stock{GoodsType::InfiniteBomb, 30, 20},
                           Stock{GoodsType::InfiniteHeart, 60, 25}, Stock{GoodsType::InfiniteColRow, 30, 25},
                           Stock{GoodsType::InfinitePop, 90, 30},   Stock{GoodsType::Coin, 250, 40}};
// For whoever has all the goods; its cost is not read.
constexpr Stock gift{GoodsType::Coin, 500, 0};

// The week is the time of its ending Monday as text. Since it is part of the key, a new week finds
// no row and everybody starts afresh without any clearing up.
struct Customer {
  std::string id, week;
  int bears = 0;
  // One character for each of the goods in stock, 1 for bought: "010000" means that just the
  // second is.
  std::string bought;  // "010000"
  bool isRewarded = false;

  bool HasAll() const { return bought.find('0') == bought.npos; }
};

}  // namespace

// Reads the customer of this week, or makes a new one with 40 bears unless told otherwise. The new
// one exists in memory alone until Keep is called, so each handler does so before it answers.
static Customer Enter(Visit& visit, const flatbuffers::String* id) {
  Customer customer{.id = id ? id->str() : "", .week = std::to_string(NextMonday(visit))};
  if (customer.id.empty()) throw std::invalid_argument("nobody asks");
  const auto rows = visit.database.Run("select bears, bought, rewarded from customers where player = ? and week = ?",
                                       {customer.id, customer.week});
  const Database::Row row = rows.empty() ? Database::Row{visit.Told("bears", "40"), "000000", "0"} : rows[0];
  // Bears that are not a number make value() throw, and the question fails before anything is
  // saved.
  customer.bears = engine::ParseInt(row[0]).value();
  customer.bought = row[1];
  customer.isRewarded = row[2] == "1";
  return customer;
}

// The primary key is player and week, so replace overwrites this week's row and leaves earlier
// weeks alone. The values stand in the order of the columns in the table below.
static void Keep(Visit& visit, const Customer& customer) {
  visit.note = customer.id + " has " + std::to_string(customer.bears) + " bears, goods " + customer.bought;
  visit.database.Run(
      "replace into customers values (?, ?, ?, ?, ?)",
      {customer.id, customer.week, std::to_string(customer.bears), customer.bought, customer.isRewarded ? "1" : "0"});
}

// The whole stock is sent each time, with its bought marks. A saved string shorter than the stock
// makes at throw.
static Offset<eventShop::Shop> Show(const Customer& customer, TableBuilder& answer) {
  std::vector<Offset<eventShop::Goods>> goods;
  for (std::size_t i = 0; i < stock.size(); ++i)
    goods.push_back(
        eventShop::CreateGoods(answer, stock[i].type, stock[i].count, stock[i].cost, customer.bought.at(i) == '1'));
  return eventShop::CreateShopDirect(answer, &goods);
}

// Saving at the first look fixes the bears of a new customer, even if the town is later told
// another number.
static Offset<eventShop::GetStateResp> TellShop(Visit& visit, const eventShop::GetStateReq& question,
                                                TableBuilder& answer) {
  const Customer customer = Enter(visit, question.user_id());
  Keep(visit, customer);
  // In the last days the event's end is today's midnight, which has passed, while the other two
  // times stay on Monday. That is how the shop remains open after the finding of bears is over.
  const std::int64_t monday = NextMonday(visit), end = visit.Told("event") == "claim" ? Midnight(visit) : monday;
  return eventShop::CreateGetStateResp(answer, static_cast<std::int16_t>(customer.bears), Show(customer, answer), end,
                                       monday, monday, customer.isRewarded);
}

static Offset<eventShop::BuyGoodsResp> SellGoods(Visit& visit, const eventShop::BuyGoodsReq& question,
                                                 TableBuilder& answer) {
  Customer customer = Enter(visit, question.user_id());
  // A reference into the customer, so that the mark set below is saved by Keep. An index beyond
  // the goods throws here.
  char& bought = customer.bought.at(question.goods_idx());
  const Stock& goods = stock.at(question.goods_idx());
  // With 40 bears, the goods at index 3 for 25 leave 15, which is just enough for those at index
  // 0. Buying the same twice, or with too few bears, changes nothing, and the answer carries the
  // unchanged state.
  const bool isSold = bought == '0' && customer.bears >= goods.cost;
  if (isSold) {
    bought = '1';
    customer.bears -= goods.cost;
  }
  Keep(visit, customer);
  return eventShop::CreateBuyGoodsResp(answer, isSold, static_cast<std::int16_t>(customer.bears), goods.type,
                                       goods.count, Show(customer, answer));
}

// Whoever asks again hears again what it was.
static Offset<eventShop::GetRewardResp> GiveGift(Visit& visit, const eventShop::GetRewardReq& question,
                                                 TableBuilder& answer) {
  Customer customer = Enter(visit, question.user_id());
  // True for a single call; isRewarded then stays true for good. While goods are still missing
  // both are false, though the answer names the gift all the same.
  const bool isGiven = customer.HasAll() && !customer.isRewarded;
  customer.isRewarded |= isGiven;
  Keep(visit, customer);
  return eventShop::CreateGetRewardResp(answer, isGiven, customer.isRewarded, gift.type, gift.count);
}

// A negative number counts as 0, so bears cannot be taken away by this call.
static Offset<eventShop::GetEventCoinResp> TakeBears(Visit& visit, const eventShop::GetEventCoinReq& question,
                                                     TableBuilder& answer) {
  Customer customer = Enter(visit, question.user_id());
  customer.bears += std::max<int>(question.earn_event_coin(), 0);
  Keep(visit, customer);
  return eventShop::CreateGetEventCoinResp(answer, static_cast<std::int16_t>(customer.bears));
}

// Marks everything as bought without touching the bears. Afterwards HasAll holds, and the gift can
// be fetched.
static Offset<eventShop::GetAllGoodsResp> SellAll(Visit& visit, const eventShop::GetAllGoodsReq& question,
                                                  TableBuilder& answer) {
  Customer customer = Enter(visit, question.user_id());
  customer.bought.assign(stock.size(), '1');
  Keep(visit, customer);
  return eventShop::CreateGetAllGoodsResp(answer, Show(customer, answer));
}

// The example of 155 bears is exactly the price of the whole stock, enough to reach the gift by
// buying.
extern const Service shop{
    .name = "shop",
    .settings = {"EventShopUrl"},
    .words = {{"bears=155", "what a new customer has"}, {"event=claim", "its last days"}},
    .rows = {{"POST", "/eventShop_v2/getEventShopState", Table<TellShop>},
             {"POST", "/eventShop_v2/buyGoods", Table<SellGoods>},
             {"POST", "/eventShop_v2/getReward", Table<GiveGift>},
             {"POST", "/eventShop_v2/getEventCoin", Table<TakeBears>},
             {"POST", "/eventShop_v2/getAllGoodsByIAP", Table<SellAll>}},
    .tables = {
        "create table if not exists customers (player, week, bears, bought, rewarded, primary key (player, week))"}};

// ---- the treasure hunt ----

namespace {

using treasureHunt::TreasureBoxType;

// Both strings have nine characters, and the same position means the same piece in each.
struct Map {
  std::string player, week;
  std::string pieces;  // f found, s shown, the rest hidden
  std::string opened;  // the boxes: "000010000"
};

}  // namespace

// A player without a row gets the told map, or else one in which no box is uncovered yet. A told
// map longer than nine makes Show throw, since opened has no character for the rest.
static Map Unfold(Visit& visit, const flatbuffers::String* player) {
  Map map{.player = player ? player->str() : "", .week = std::to_string(NextMonday(visit))};
  if (map.player.empty()) throw std::invalid_argument("nobody asks");
  const auto rows =
      visit.database.Run("select pieces, opened from maps where player = ? and week = ?", {map.player, map.week});
  map.pieces = rows.empty() ? visit.Told("map", ".s.s.f.s.") : rows[0][0];
  map.opened = rows.empty() ? "000000000" : rows[0][1];
  return map;
}

// Overwrites this player's row for the week, as for the customers of the shop.
static void Keep(Visit& visit, const Map& map) {
  visit.note = map.player + " has " + map.pieces + ", opened " + map.opened;
  visit.database.Run("replace into maps values (?, ?, ?, ?)", {map.player, map.week, map.pieces, map.opened});
}

// The big box lies under piece 4, small ones under 0 and 8; the other six pieces hide nothing.
static TreasureBoxType BoxAt(std::size_t piece) {
  if (piece == 4) return TreasureBoxType::BigBox;
  return piece == 0 || piece == 8 ? TreasureBoxType::SmallBox : TreasureBoxType::None;
}

static Offset<treasureHunt::Map> Show(const Map& map, TableBuilder& answer) {
  std::vector<Offset<treasureHunt::Piece>> pieces;
  for (std::size_t i = 0; i < map.pieces.size(); ++i) {
    // Shown is 1, just found is 0, and anything else counts as hidden with -1.
    const std::int8_t opened = map.pieces[i] == 's' ? 1 : map.pieces[i] == 'f' ? 0 : -1;
    pieces.push_back(treasureHunt::CreatePiece(answer, BoxAt(i), map.opened.at(i) == '1', opened));
  }
  return treasureHunt::CreateMapDirect(answer, &pieces);
}

// What was found is told as found once; from the next time on it counts as shown.
static Offset<treasureHunt::GetStateResp> TellHunt(Visit& visit, const treasureHunt::GetStateReq& question,
                                                   TableBuilder& answer) {
  Map map = Unfold(visit, question.user_id());
  const std::int64_t monday = NextMonday(visit), end = visit.Told("event") == "claim" ? Midnight(visit) : monday;
  // This must come before the replacing, or the game would never hear of a new piece. Of
  // ".s.s.f.s." it is told piece 5 as 0, while ".s.s.s.s." is saved for the next time.
  const auto shown = Show(map, answer);
  std::ranges::replace(map.pieces, 'f', 's');
  Keep(visit, map);
  return treasureHunt::CreateGetStateResp(answer, monday - 7 * 86'400'000LL, end, shown, monday, false,
                                          answer.CreateString(map.week));
}

// A piece already shown stays so; finding it again does not make it new. The f is saved, so the
// next TellHunt still tells it as found. An index beyond the nine throws.
static Offset<treasureHunt::MapResp> FindPiece(Visit& visit, const treasureHunt::PieceReq& question,
                                               TableBuilder& answer) {
  Map map = Unfold(visit, question.user_id());
  char& piece = map.pieces.at(static_cast<std::size_t>(question.piece_idx()));
  if (piece != 's') piece = 'f';
  Keep(visit, map);
  return treasureHunt::CreateMapResp(answer, Show(map, answer));
}

// Once. Whoever comes too late gets no map.
static Offset<treasureHunt::MapResp> OpenBox(Visit& visit, const treasureHunt::PieceReq& question,
                                             TableBuilder& answer) {
  Map map = Unfold(visit, question.user_id());
  const auto place = static_cast<std::size_t>(question.piece_idx());
  // Both f and s will do: a box can be opened as soon as its piece is found.
  if (BoxAt(place) == TreasureBoxType::None || map.pieces.at(place) == '.')
    throw std::invalid_argument("there is no box that could be opened");
  // Marks the box and looks at the old mark in one step. If it was open already, the answer has no
  // map and nothing needs saving.
  if (std::exchange(map.opened.at(place), '1') == '1') return treasureHunt::CreateMapResp(answer);
  Keep(visit, map);
  return treasureHunt::CreateMapResp(answer, Show(map, answer));
}

// The three rows share the saved map: pieces are found first, then the boxes under them can be
// opened.
extern const Service hunt{
    .name = "hunt",
    .settings = {"TreasureHuntUrl"},
    .words = {{"map=fsfs...s.", "a new map: f found, s shown, the rest hidden"}, {"event=claim", "its last days"}},
    .rows = {{"POST", "/treasureHunt/getTreasureHuntState", Table<TellHunt>},
             {"POST", "/treasureHunt/getTreasureMapPiece", Table<FindPiece>},
             {"POST", "/treasureHunt/getTreasureBoxReward", Table<OpenBox>}},
    .tables = {"create table if not exists maps (player, week, pieces, opened, primary key (player, week))"}};

}  // namespace town
