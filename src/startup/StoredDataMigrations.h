#pragma once

// Brings what older versions of the game have stored into the form of this one. Each step runs once in a player's life
// and knows by a mark of its own that it has.
void MigrateStoredData();

// Keeps one entry for each episode that there is: "1|0|0". An entry is 0 while the episode's reward waits.
void SetDefaultEpisodeRewardInfo();
