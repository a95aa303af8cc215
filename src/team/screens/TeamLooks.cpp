/*
 * Names badge pictures and sets the paleness of "Join": badge 7 gives img_teamBadge_07, 0 gives
 * 01, 120 gives 95.
 */
#include "team/screens/TeamLooks.h"

#include <fmt/format.h>

#include <algorithm>

#include "team/TeamRecords.h"

std::string BadgeSprite(int badge) { return fmt::format("img_teamBadge_{:02}", std::clamp(badge, 1, badgeCount)); }

float JoinAlpha(const Team& team) { return team.CurrentMemberCount < team.MaxMemberCount ? 1 : 0.5f; }
