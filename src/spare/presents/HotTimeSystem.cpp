/*
 * Looks up by the server's local time which hot time is open, and gives its reward once. Each
 * weekday has its hours in a table; the hour at which a received one ends is stored as a number,
 * and nothing opens until that hour is past. All questions go through GetCurrentHotTime, so
 * without a valid server time nothing is open.
 */
#include "spare/presents/HotTimeSystem.h"

#include <array>
#include <vector>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Text.h"
#include "player/PathProgress.h"
#include "player/Root.h"
#include "time/ServerTime.h"
#include "time/TimerTypeImpl.h"

using engine::Date;
using enum HotTimeRewardType;

// From Sunday on.
static const std::array<std::vector<HotTimeSystem::HotTime>, 7> hotTimes{{
    {{12, 13, InfiniteHeart30m}, {18, 19, InfiniteHeart30m}},
    {{18, 19, InfiniteBoosterRocket}},
    {{18, 19, InfiniteBoosterBomb}},
    {{18, 19, InfiniteHeart15m}},
    {{18, 19, InfiniteBoosterRocket}},
    {{18, 19, InfiniteBoosterRainbow}},
    {{12, 13, InfiniteHeart30m}, {18, 19, InfiniteHeart30m}},
}};

static engine::Date Now() { return ServerTime::LocalNow(); }

// An hour as a number that grows: 26122318.
static int HourKey(Date time) { return engine::ParseInt(time.Text("yyMMddHH")).value(); }

std::optional<HotTimeSystem::HotTime> HotTimeSystem::GetCurrentHotTime() {
  const Date now = Now();
  // After a reward at 12 on a Sunday the stored key ends in 13. At 12:40 the hour 12 is not beyond
  // it, so nothing is open; at 18 it is, and the second one opens.
  if (!ServerTime::Instance().IsValidServerTime() ||
      Root::Data().gamedata.record().lastHotTimeReceiveDate >= HourKey(now))
    return std::nullopt;
  // The end hour no longer counts: 18 to 19 is open from 18:00 to 18:59.
  for (const HotTime& time : hotTimes[static_cast<std::size_t>(now.DayOfWeek())])
    if (time.startHour <= now.Hour() && now.Hour() < time.endHour) return time;
  return std::nullopt;
}

std::optional<int> HotTimeSystem::GetHotTime() {
  const auto open = GetCurrentHotTime();
  if (!open) return std::nullopt;
  // At 18:45:00, with an end at 19, this is 68400 - 67500 = 900 seconds.
  return open->endHour * 3600 - static_cast<int>(Now().TimeOfDay().TotalSeconds());
}

HotTimeRewardType HotTimeSystem::GetCurrentReward() {
  const auto open = GetCurrentHotTime();
  return open ? open->reward : None;
}

static void Provide(HotTimeRewardType reward) {
  TimerManager& timers = TimerManager::Instance();
  switch (reward) {
    case None: break;
    case InfiniteHeart15m: timers.AddTimer(TimerTypeImpl::InfiniteHeart, 15); break;
    case InfiniteHeart30m: timers.AddTimer(TimerTypeImpl::InfiniteHeart, 30); break;
    case InfiniteBoosterBomb: timers.AddTimer(TimerTypeImpl::InfiniteBomb, 15); break;
    case InfiniteBoosterRocket: timers.AddTimer(TimerTypeImpl::InfiniteColRow, 15); break;
    case InfiniteBoosterRainbow: timers.AddTimer(TimerTypeImpl::InfinitePop, 15); break;
  }
  AnalyticsHelper::LogEvent("hottime_start", PathProgress::LastLevel(), static_cast<int>(reward));
}

// The hour in which it ends is noted: from then on the next one is open.
HotTimeRewardType HotTimeSystem::ReceiveReward() {
  const auto open = GetCurrentHotTime();
  if (!open) return None;
  const Date now = Now();
  // At 12:20, with an end at 13, one hour is added; the key drops the minutes.
  Root::Data().gamedata.Change()->lastHotTimeReceiveDate = HourKey(now.AddHours(open->endHour - now.Hour()));
  Provide(open->reward);
  return open->reward;
}
