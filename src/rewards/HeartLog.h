#pragma once

#include <string>

// Tells with how much the player leaves the game: lives, level, coins and tools.
void HeartLog();

// The counts of the boosters and tools, in a fixed order: "0,0,0,3,3,3,3".
std::string GetRamainItem();
