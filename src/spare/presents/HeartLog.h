#pragma once

// Tells with how much the player leaves the game: lives, level, coins and tools.
void HeartLog();
