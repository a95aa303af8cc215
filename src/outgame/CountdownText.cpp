/*
 * Writes the time left into a text three times a second. CountTo, Count and a name in `to` all end
 * in the function `left_`, which CoShow asks on each round, so the remaining time may also grow.
 * Say drops that function to leave fixed words.
 */
#include "outgame/CountdownText.h"

#include <algorithm>
#include <array>

#include "engine/draw/Text.h"
#include "outgame/TimerTextUpdater.h"
#include "piggybank/PiggyBankEventSystem.h"
#include "time/LocalTimers.h"
#include "time/ServerTime.h"
#include "time/Weekend.h"

using engine::Date;
using engine::TimeSpan;

namespace {

Date ServerNow() { return ServerTime::LocalNow(); }

struct End {
  std::string_view name;
  Date (*now)();
  Date (*end)();
};
// Each end is paired with the clock it is measured by; mixing the two clocks would shift the
// countdown by their difference.
constexpr std::array ends{
    End{"weekendEnd", Date::Now, WeekendSystem::WeekEndTime},
    End{"piggyBankEnd", Date::Now, [] { return Date::Now() + PiggyBankEventSystem::RemainTime(); }},
    End{"dayEnd", Date::Now, [] { return Date::Today().AddDays(1); }},
    End{"tomorrow", ServerNow, [] { return ServerNow().Midnight().AddDays(1); }},
};

}  // namespace

std::string CountdownText::Clock(TimeSpan left) { return TimerTextUpdater::GetTimerText(left); }

std::string CountdownText::Days(TimeSpan left) {
  return left.Days() > 0 ? left.Text(left.Days() > 1 ? "d' Days'" : "d' Day'") : Clock(left);
}

std::string CountdownText::Brief(TimeSpan left) {
  return left.TotalMinutes() >= 1 ? left.Text(Utility::TimerManager::GetDefaultTimeFormat(left)) : Clock(left);
}

void CountdownText::CountTo(Date end, Words words) {
  Count([end] { return end - ServerTime::Now(); }, words ? words : Clock);
}

void CountdownText::Count(std::function<TimeSpan()> left, Words words) {
  // Without this, the previous CoShow would go on writing to the same text beside the new one.
  StopRoutines();
  left_ = std::move(left);
  words_ = words;
  CoShow();
}

void CountdownText::Say(const std::string& words) {
  StopRoutines();
  // Otherwise Enabled would start the old countdown over these words.
  left_ = nullptr;
  text->color = Color{};
  text->SetText(words);
}

// An end with a name is that of the day on which its screen was opened, as is all that stands beside it.
void CountdownText::Enabled() {
  if (!to.empty()) {
    const auto found = std::ranges::find(ends, to, &End::name);
    if (found == ends.end()) throw std::invalid_argument("nothing ends as '" + to + "'");
    // The end is worked out once and only the clock is asked again. Were "dayEnd" worked out each
    // time, it would jump to the next midnight and never reach zero.
    left_ = [now = found->now, end = found->end()] { return end - now(); };
  }
  if (left_) CoShow();
}

Routine CountdownText::CoShow() {
  for (bool isRunning = false;; co_await Seconds(1 / 3.0f)) {
    const TimeSpan left = std::max(left_(), TimeSpan{});
    const bool isOver = left == TimeSpan{};
    text->color = isOver && !finished.empty() ? Color::Hex(0xFFF000) : Color{};
    text->SetText(isOver && !finished.empty() ? finished : words_(left));
    // Raised only on the step from running to over: 0.2 seconds left, then none, calls it once. A
    // countdown already over on its first round stays silent.
    if (std::exchange(isRunning, !isOver) && isOver) ended();
  }
}
