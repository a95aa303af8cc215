#pragma once

#include <string>

struct Team;

// What a team looks like.

constexpr int badgeCount = 95;
// The picture of a badge, from 1 on.
std::string BadgeSprite(int badge);
// A full team's "Join" is pale. Whoever presses it all the same reads why.
float JoinAlpha(const Team& team);
