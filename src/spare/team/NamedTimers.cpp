/*
 * Keeps each countdown as one JSON entry in the device's preferences, with its start and end
 * written as text. Saving, reading and clearing meet at the same entry because all three build its
 * name with NameOf.
 */
#include "spare/team/NamedTimers.h"

#include <boost/describe.hpp>

#include "foundation/PlayerPrefs.h"

using engine::Date;

// Used for writing and reading alike, so changing it makes timers already saved unreadable. It
// ends at whole seconds, so fractions are lost in saving.
static constexpr std::string_view dateForm = "yyyy/MM/dd HH:mm:ss";

// The member names are the keys in the stored JSON; renaming one loses what was saved under it.
struct NamedTimer {
  std::string startTimeString, destTimeString;
};
BOOST_DESCRIBE_STRUCT(NamedTimer, (), (startTimeString, destTimeString))

static std::string NameOf(int key) { return "TIMER_KEY_" + std::to_string(key); }

std::optional<ITimerDataSource::Timer> NamedTimers::GetTimer(int key) {
  const NamedTimer stored = JsonPlayerPrefs<NamedTimer>(NameOf(key)).Get();
  const auto start = Date::Parse(stored.startTimeString, dateForm), end = Date::Parse(stored.destTimeString, dateForm);
  // Both texts must parse. If one does not, there is no timer at all rather than half of one.
  return start && end ? std::optional(Timer{*start, *end}) : std::nullopt;
}

void NamedTimers::SaveTimer(int key, Timer timer) {
  JsonPlayerPrefs<NamedTimer>(NameOf(key)).Set({timer.start.Text(dateForm), timer.end.Text(dateForm)});
}

void NamedTimers::ClearTimer(int key) { engine::Preferences::Delete(NameOf(key)); }
