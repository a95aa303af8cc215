/*
 * Decides from the level records and two stored preferences whether the offer stands; the first
 * question that finds the level open also starts its clock.
 */
#include "spare/presents/SpecialEvent.h"

#include "engine/data/Date.h"
#include "engine/data/Preferences.h"
#include "player/Root.h"

using engine::Date;
using engine::Preferences;

bool SpecialEvent::IsActiveStarterPack() {
  constexpr const char *boughtKey = "STARTERPACK_PURCHASED", *beginKey = "STARTERPACK_TIME";
  constexpr std::size_t opensWith = 10;
  constexpr int days = 2;
  auto& levels = Root::Data().levelData;
  if (levels.size() <= opensWith || levels[opensWith].record().locked) return false;
  const Date now = Date::Now();
  // A begin that is missing or unreadable is replaced by now, so the parse below finds a date.
  if (!Date::ParseAny(Preferences::GetText(beginKey))) Preferences::SetText(beginKey, now.Text());
  // Begun on the 1st at 10:00, it ends on the 3rd at 10:00 sharp.
  return Preferences::GetText(boughtKey, "FALSE") == "FALSE" &&
         now < Date::ParseAny(Preferences::GetText(beginKey))->AddDays(days);
}
