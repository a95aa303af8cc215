/*
 * Keeps the calendar's progress in two texts of the user record: a flag for each day, joined by
 * "|", and the time of the last taking. The questions read both anew at each call; MarkTodayReward
 * and ResetRewardDays write them together. Today() hands Pay the taking and the contents as two
 * functions. The contents have to be worked out before the day is marked, since GetRewardDay moves
 * on with the mark.
 */
#include "calendar/DailyCalendar.h"

#include "engine/data/Text.h"
#include "player/Root.h"
#include "time/ServerTime.h"
#include "utilities/Collections.h"
#include "wallet/Items.h"

using engine::Date;

static constexpr const char* timeForm = "yyyy/MM/dd HH:mm:ss";

static engine::Date Now() { return ServerTime::LocalNow(); }
static const Data::UserRecord& User() { return Root::Data().userdata.record(); }

// Nothing before the first time, and after a reset.
static std::optional<Date> LastTime() { return Date::Parse(User().dailyCalendarDateTime.value_or(""), timeForm); }

static std::vector<std::string> Flags() {
  std::vector<std::string> flags = utility::Split(User().dailyCalendarReward, '|');
  // A short or empty text is filled up with "0" and a longer one cut, so that the indexes 0 to 6
  // can be used unchecked.
  flags.resize(DailyCalendar::limit, "0");
  return flags;
}

bool DailyCalendar::IsRewardDay() {
  const auto last = LastTime();
  // Midnights are compared, not hours: after a taking at 23:50 the next present is due at 00:00.
  return !last || last->Midnight() < Now().Midnight();
}

bool DailyCalendar::HasReceivedReward(int rewardDay) {
  return rewardDay >= 1 && rewardDay <= limit &&
         engine::ParseInt(Flags()[static_cast<std::size_t>(rewardDay - 1)]).value_or(0) >= 1;
}

// Goes on after the highest day taken, whatever lies below it: "1|1|0|0|0|0|0" gives 3. With day 7
// taken it gives 8 for the rest of that day. On a later day it resets the record and gives 1, so
// this question can write.
int DailyCalendar::GetRewardDay() {
  if (!LastTime()) return 1;
  int last = limit;
  while (last > 0 && !HasReceivedReward(last)) --last;
  if (last < limit || !IsRewardDay()) return last + 1;
  ResetRewardDays();
  return 1;
}

bool DailyCalendar::IsExpireReward() {
  const auto last = LastTime();
  // Elapsed time counts here, unlike in IsRewardDay: after a taking on Monday at 20:00 this holds
  // from Wednesday at 20:00. Without a last time nothing has expired.
  return last && (Now() - *last).Days() >= 2;
}

Goods DailyCalendar::GetRewards(int day) {
  switch (day) {
    case 1: return {{Item::Coins, 10}};
    case 2:
    case 3: return {{Item::Coins, 15}};
    case 4: return {{Item::Coins, 20}, {Item::Cube, 1}};
    case 5: return {{Item::Coins, 25}, {Item::Bomb, 1}};
    case 6: return {{Item::Coins, 30}, {Item::Hammer, 1}};
    case 7: return {{Item::Coins, 40}, {Item::Barrel, 1}, {Item::Windmill, 1}};
    default: return {};
  }
}

void DailyCalendar::MarkTodayReward(int rewardDay) {
  // GetRewardDay can give 8, which has no flag.
  if (rewardDay < 1 || rewardDay > limit) return;
  std::vector<std::string> flags = Flags();
  flags[static_cast<std::size_t>(rewardDay - 1)] = "1";
  const auto user = Root::Data().userdata.Change();
  user->dailyCalendarReward = utility::Join(flags, '|');
  user->dailyCalendarDateTime = Now().Text(timeForm);
}

void DailyCalendar::ResetRewardDays() {
  const auto user = Root::Data().userdata.Change();
  user->dailyCalendarReward = "0|0|0|0|0|0|0";
  // Month 0 and day 0 make no date, so LastTime finds nothing and day 1 is due at once, even if a
  // present was taken today.
  user->dailyCalendarDateTime = "0000/00/00 00:00:00";
}

// ---- paying ----

static Goods CalendarContents() {
  const int day = DailyCalendar::GetRewardDay();
  Goods goods = DailyCalendar::GetRewards(day);
  // The friend pieces are added for paying alone; GetRewards, from which the days are drawn, does
  // not name them.
  if (day == DailyCalendar::limit) AddFriendPieces(goods);
  return goods;
}

static bool TakeCalendarDay() {
  if (!DailyCalendar::IsRewardDay()) return false;
  DailyCalendar::MarkTodayReward(DailyCalendar::GetRewardDay());
  return true;
}

Present DailyCalendar::Today() { return {TakeCalendarDay, CalendarContents, Where::LumisCalendar}; }
