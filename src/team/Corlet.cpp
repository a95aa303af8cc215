/*
 * Asks the platform for the locale and builds the names of badge sprites.
 */
#include "team/Corlet.h"

#include <fmt/format.h>

#include "platform/NativeInterface.h"

std::string Corlet::CurrentLocale() const { return NativeInterface::GetCurrentLocaleID(); }

// Sprites count from 01, in at least two digits: badge 0 gives "img_teamBadge_01", badge 11
// "img_teamBadge_12".
std::string Corlet::GetTeamBadgeSpriteKey(int badgeIndex) const {
  return fmt::format("img_teamBadge_{:02}", badgeIndex + 1);
}
