/*
 * Finds, writes and removes countdowns in the list of the shared user record. Lookups go through
 * record(), changes through Change().
 */
#include "player/TimerDatasource.h"

#include <algorithm>

#include "player/Root.h"

using engine::Date;

static std::vector<Data::Timer>& In(Data::UserRecord& user) {
  // Creates the list when the record has none, so the callers need not tell unset from empty.
  if (!user.timers) user.timers.emplace();
  return *user.timers;
}

std::optional<ITimerDataSource::Timer> TimerDatasource::GetTimer(int key) {
  const std::vector<Data::Timer>& timers = In(Root::Data().userdata.record());
  const auto timer = std::ranges::find(timers, key, &Data::Timer::key);
  if (timer == timers.end()) return std::nullopt;
  return Timer{Date::FromUnixMilliseconds(timer->startTimestamp), Date::FromUnixMilliseconds(timer->endTimestamp)};
}

void TimerDatasource::SaveTimer(int key, Timer timer) {
  const auto user = Root::Data().userdata.Change();
  std::vector<Data::Timer>& timers = In(*user);
  auto stored = std::ranges::find(timers, key, &Data::Timer::key);
  // The iterator must be taken anew from insert, since growing the vector can move its entries and
  // leave the old one invalid.
  if (stored == timers.end()) stored = timers.insert(stored, {.key = key});
  stored->startTimestamp = timer.start.UnixMilliseconds();
  stored->endTimestamp = timer.end.UnixMilliseconds();
}

void TimerDatasource::ClearTimer(int key) {
  // The lookup comes first so that Change() is not called for a key that has no entry.
  if (GetTimer(key))
    std::erase_if(In(*Root::Data().userdata.Change()), [key](const auto& timer) { return timer.key == key; });
}
