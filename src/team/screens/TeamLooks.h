#pragma once

#include <string>

// What a team looks like.

constexpr int badgeCount = 95;
// The picture of a badge, from 1 on.
std::string BadgeSprite(int badge);
