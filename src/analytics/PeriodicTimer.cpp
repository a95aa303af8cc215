/*
 * Groups callbacks by their period in a map that belongs to the current World, while a single
 * routine goes through the groups every ten seconds. When a group's period has passed, its
 * callbacks run and a new beginning is stored in the player's preferences, which is how a period
 * outlasts a restart.
 */
#include "analytics/PeriodicTimer.h"

#include <fmt/format.h>

#include <map>
#include <vector>

#include "foundation/Host.h"
#include "platform/PlayerPrefsUtil.h"
#include "platform/Profile.h"
#include "platform/TaskManager.h"

using engine::Date;
using engine::TimeSpan;

namespace analytics {

using platform::LogCaught;

namespace {

struct PeriodicCondition {
  TimeSpan period;
  std::vector<std::function<void()>> onTime;
};

// By the key under which the present period's beginning is kept.
using Conditions = std::map<std::string, PeriodicCondition>;
Conditions& All() { return World::Current().Own<Conditions>(); }

void Check(const std::string& fromKey, const PeriodicCondition& condition) try {
  const Date from = PlayerPrefsUtil::GetDateTime(fromKey, Profile::InstallTime().Midnight());
  // The period must be exceeded: one day begun on Monday at 00:00 is due at the first check after
  // Tuesday 00:00.
  if (Date::Now() - from <= condition.period) return;
  for (const auto& callback : condition.onTime) callback();
  // Stored only after the last callback has returned. If one throws, the beginning stays old and
  // the next check calls the whole group again, even those that had succeeded.
  PlayerPrefsUtil::SetDateTime(fromKey, Date::Today());
}
FAILS_WITH()

Routine CoWatch(TaskRunner&) {
  while (true) {
    for (const auto& [key, condition] : All()) Check(key, condition);
    co_await Seconds(10);
  }
}

}  // namespace

void PeriodicTimer::Add(TimeSpan period, std::function<void()> callback) {
  // Asked before the map is indexed below, which inserts the group; afterwards the map is never
  // empty and the routine would not start.
  const bool isFirst = All().empty();
  PeriodicCondition& condition =
      All()[fmt::format("PC_{}_{}_{}_From", period.Days(), period.Hours(), period.Minutes())];
  condition.period = period;
  condition.onTime.push_back(std::move(callback));
  if (isFirst) TaskManager::StartRoutine(CoWatch);
}

}  // namespace analytics
