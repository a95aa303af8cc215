#include "team/screens/TeamLooks.h"

#include <fmt/format.h>

#include <algorithm>

std::string BadgeSprite(int badge) { return fmt::format("img_teamBadge_{:02}", std::clamp(badge, 1, badgeCount)); }
