/*
 * Holds the prize tables of both wheels, draws a field by weight and settles a turn. Turn picks
 * one of three ways to pay by its Cost and hands it to Pay together with the prize. Turns bought
 * with coins or a video share one daily count, which sets the next price; the free turn has its
 * own date instead.
 */
#include "spare/screens/LuckySpin.h"

#include <algorithm>

#include "player/Root.h"
#include "presents/Present.h"
#include "time/ServerTime.h"
#include "utilities/Chances.h"
#include "utilities/DayCount.h"
#include "wallet/Items.h"

std::span<const LuckySpin::Field> LuckySpin::Fields(bool isFree) {
  // Angles must rise from 0, since the popup takes the next field's angle as this one's end. The
  // weights add up to 100 and do not depend on a field's width.
  static constexpr Field free[]{{0, 16, Item::UnlimitedLives, "icon_Life_infinite", 30},
                                {45, 12, Item::Windmill, "windmill_rb", 1},
                                {90, 14, Item::Coins, "coin_5", 50},
                                {135, 8, Item::Barrel, "ns_arrow_col", 1},
                                {180, 10, Item::Hammer, "ns_hammer", 1},
                                {225, 18, Item::Cube, "ns_cube", 1},
                                {270, 6, "jackpot", "img_reward_jackpot", 1},
                                {315, 16, Item::Bomb, "bomb", 1}};
  // Two jackpot fields, with weights 12 and 6, make 18 in 100. The tables are static, so the
  // returned span stays valid.
  static constexpr Field paid[]{{0, 18, Item::UnlimitedLives, "icon_Life_infinite", 30},
                                {42, 16, Item::Windmill, "windmill_rb", 2},
                                {84, 12, Item::Coins, "coin_5", 100},
                                {126, 12, "jackpot", "img_reward_jackpot", 1},
                                {158, 12, Item::Barrel, "ns_arrow_col", 2},
                                {200, 12, Item::Hammer, "ns_hammer", 2},
                                {243, 6, Item::Cube, "ns_cube", 2},
                                {286, 6, Item::Bomb, "bomb", 2},
                                {328, 6, "jackpot", "img_reward_jackpot", 1}};
  return isFree ? std::span<const Field>(free) : paid;
}

std::size_t LuckySpin::Draw(std::span<const Field> fields) {
  std::vector<std::pair<int, std::size_t>> candidates;
  // The size before the insertion is the field's index, so the draw gives back a position in
  // `fields`.
  for (const Field& field : fields) candidates.emplace_back(field.weight, candidates.size());
  return utility::ProbabilityCalculator::Calculate(candidates);
}

// ---- what a turn costs ----

static const Data::UserRecord& User() { return Root::Data().userdata.record(); }

static int TurnsToday() { return DayCount::Read(User().dailyBonusSpinCountInfo, ServerTime::LocalNow()).value_or(0); }

// 50, then 60, then 70 for every further turn of the day.
int LuckySpin::Price() { return 50 + 10 * std::min(TurnsToday(), 2); }

static void CountTurn() {
  Root::Data().userdata.Change()->dailyBonusSpinCountInfo = DayCount::Text(TurnsToday() + 1, ServerTime::LocalNow());
}

static bool TakeCoins() {
  // Paid before it is counted, as counting raises the price. If the coins cannot be spent, the
  // count stays as it was.
  if (!Spend(Where::DailySpin.Number(TurnsToday() + 1), {{Item::Coins, LuckySpin::Price()}})) return false;
  CountTurn();
  return true;
}

static bool TakeVideo() {
  // A video turn counts as well, so it also makes the next coin turn dearer.
  CountTurn();
  Root::Data().userdata.Change()->isDailySpinBonusComplete = true;
  return true;
}

// The next midnight is kept.
static bool TakeFreeTurn() {
  const std::optional<std::string>& next = User().dailySpinDate;
  // Texts compare like times here because the form runs from year to second with fixed widths. On
  // 2024/03/05 at any hour the stored text becomes "2024/03/06 00:00:00".
  if (next && ServerTime::LocalNow().Text("yyyy/MM/dd HH:mm:ss") < *next) return false;
  Root::Data().userdata.Change()->dailySpinDate = ServerTime::LocalNow().AddDays(1).Text("yyyy/MM/dd 00:00:00");
  return true;
}

static Goods GoodsOf(const LuckySpin::Field& field) {
  // Compares the characters, not the pointers, as jackpot is a string_view. The field's own count
  // is not used for it.
  if (field.item == LuckySpin::jackpot) return {{Item::Windmill, 1}, {Item::Hammer, 1}, {Item::Barrel, 1}};
  return {{field.item, field.count}};
}

Goods LuckySpin::Turn(const Field& prize, Cost cost) {
  // In the order of Cost, whose value is the index.
  static constexpr bool (*take[])() = {TakeFreeTurn, TakeCoins, TakeVideo};
  // Worked out before Pay, because taking the cost may raise the count.
  const int turn = TurnsToday() + (cost == Cost::Nothing ? 0 : 1);  // the free one is not counted
  return Pay(
      {take[static_cast<std::size_t>(cost)], [&prize] { return GoodsOf(prize); }, Where::DailySpin.Number(turn)});
}
