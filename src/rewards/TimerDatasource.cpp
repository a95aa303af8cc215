/*
 * Keeps timers by number in the saved user data, with start and end as Unix milliseconds. Every
 * call searches the stored list anew, and changes are saved at once.
 */
#include "rewards/TimerDatasource.h"

#include <algorithm>

#include "player/Root.h"

using engine::Date;

static std::vector<Data::Timer>& Timers() {
  auto& timers = Root::Data().userdata.record().timers;
  // Even a mere look-up creates the missing list, but does not save it.
  if (!timers) timers.emplace();
  return *timers;
}

std::optional<ITimerDataSource::Timer> TimerDatasource::GetTimer(int key) {
  const auto timer = std::ranges::find(Timers(), key, &Data::Timer::key);
  if (timer == Timers().end()) return std::nullopt;
  return Timer{Date::FromUnixMilliseconds(timer->startTimestamp), Date::FromUnixMilliseconds(timer->endTimestamp)};
}

void TimerDatasource::SaveTimer(int key, Timer timer) {
  auto stored = std::ranges::find(Timers(), key, &Data::Timer::key);
  // The result of insert replaces the old iterator, which is no longer valid once the list has
  // grown.
  if (stored == Timers().end()) stored = Timers().insert(stored, {.key = key});
  stored->startTimestamp = timer.start.UnixMilliseconds();
  stored->endTimestamp = timer.end.UnixMilliseconds();
  Root::Data().userdata.SaveContext();
}

void TimerDatasource::ClearTimer(int key) {
  // Clearing a key that has no timer saves nothing.
  if (std::erase_if(Timers(), [key](const Data::Timer& timer) { return timer.key == key; }) > 0)
    Root::Data().userdata.SaveContext();
}
