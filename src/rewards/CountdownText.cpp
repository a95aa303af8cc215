#include "rewards/CountdownText.h"

#include <algorithm>
#include <array>

#include "engine/draw/Text.h"
#include "net/ServerTimeManager.h"
#include "rewards/PiggyBankEventSystem.h"
#include "rewards/TimerTextUpdater.h"
#include "rewards/Weekend.h"

using engine::Date;

namespace {

struct End {
  std::string_view name;
  Date (*now)();
  Date (*end)();
};
constexpr std::array ends{
    End{"weekendEnd", Date::Now, WeekendSystem::WeekEndTime},
    End{"piggyBankEnd", Date::Now, [] { return Date::Now() + PiggyBankEventSystem::RemainTime(); }},
    End{"tomorrow", DateTimeCustomHelper::GetServerTime,
        [] { return DateTimeCustomHelper::GetServerTime().Midnight().AddDays(1); }},
};

}  // namespace

// Once it is over it stays so: what stands beside it belongs to the day on which it was opened.
Routine CountdownText::CoShow() {
  const auto found = std::ranges::find(ends, to, &End::name);
  if (found == ends.end()) throw std::invalid_argument("nothing ends as '" + to + "'");
  for (const Date end = found->end();; co_await Seconds(1))
    text->SetText(TimerTextUpdater::GetTimerText(std::max(end - found->now(), engine::TimeSpan{})));
}
