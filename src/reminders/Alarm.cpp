/*
 * Plans notices with the device and keeps a stored list of them beside it. The list is what links
 * a caller's key to the index that the device knows, so cancelling goes through it. Each change
 * reads the whole list, alters the copy and stores it again.
 */
#include "reminders/Alarm.h"

#include <algorithm>
#include <boost/describe.hpp>
#include <cstdint>
#include <vector>

#include "engine/services/Services.h"
#include "foundation/Host.h"
#include "foundation/PlayerPrefs.h"
#include "foundation/TSNLogger.h"

using engine::Preferences;

namespace {

struct Entry {
  std::string key;  // of the preference that holds its index as well
  int index = 0;    // by which the device knows it
  std::string title, msg;
  bool shouldKeep = false;
  std::int32_t dateTimeLowBits = 0, dateTimeHighBits = 0;  // milliseconds since 1970, by the device's clock
};
BOOST_DESCRIBE_STRUCT(Entry, (), (key, index, title, msg, shouldKeep, dateTimeLowBits, dateTimeHighBits))

using Entries = std::vector<Entry>;
JsonPlayerPrefs<Entries>& Stored() {
  struct Kept {
    JsonPlayerPrefs<Entries> entries{"Alarm"};
  };
  return World::Current().Own<Kept>().entries;
}

std::string KeyOf(const std::string& key) { return "ZD_ALARM_" + key; }

// Indices 0, 1 and 3 give 2, and an empty list gives 0. An index is free again once its entry has
// left the list.
int LowestFreeIndex(const Entries& entries) {
  int index = 0;
  while (std::ranges::count(entries, index, &Entry::index) > 0) ++index;
  return index;
}

void Cancel(const Entry& entry) {
  if (!engine::Services::Current().reminders->Cancel(entry.index))
    TSNLogger::Log("AlarmUnregister : Fail " + entry.key);
  Preferences::Delete(entry.key);
}

}  // namespace

void Alarm::Register(const std::string& key, const std::string& title, const std::string& message, engine::Date time,
                     bool isSoundEnabled) {
  // This returns before `Unregister`, so a notice already planned under the key stays.
  if (time <= engine::Date::Now()) return;
  // This must come before the list is read: it stores a shorter list, and a copy taken earlier
  // would bring the old entry back.
  Unregister(key);
  Entries entries = Stored().Get();
  const int index = LowestFreeIndex(entries);
  // The stamp is split into two 32-bit halves: 4294967297 becomes low 1 and high 1. A low half
  // with its top bit set is stored as a negative number, so it must be read as unsigned when the
  // two are joined.
  const std::int64_t stamp = time.UnixMilliseconds();
  entries.push_back({.key = KeyOf(key),
                     .index = index,
                     .title = title,
                     .msg = message,
                     .dateTimeLowBits = static_cast<std::int32_t>(stamp),
                     .dateTimeHighBits = static_cast<std::int32_t>(stamp >> 32)});
  const bool isPlanned = engine::Services::Current().reminders->Register(
      {.id = index, .title = title, .message = message, .at = time.ticks, .hasSound = isSoundEnabled});
  TSNLogger::Log(std::string("AlarmRegister : ") + (isPlanned ? "Success" : "Fail") + "  (" + title + " - " +
                 time.Text("MM/dd/yyyy HH:mm:ss") + ")");
  Preferences::SetInt(KeyOf(key), index);
  Stored().Set(entries);
}

void Alarm::Unregister(const std::string& key) {
  Entries entries = Stored().Get();
  // The entries that stay move to the front in their old order, and `gone` is the rest at the end,
  // which can then be cancelled and erased as one range.
  const auto gone = std::ranges::stable_partition(entries, [&](const Entry& entry) { return entry.key != KeyOf(key); });
  if (gone.empty()) return;
  std::ranges::for_each(gone, Cancel);
  entries.erase(gone.begin(), gone.end());
  Stored().Set(entries);
}

void Alarm::AllUnregister() {
  std::ranges::for_each(Stored().Get(), Cancel);
  Stored().Set({});
}
