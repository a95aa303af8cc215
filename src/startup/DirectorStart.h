#pragma once

// What a run of the program begins with once the player's data is loaded: the device's settings, the day's counters and
// what newer versions owe to older saves.
void StartDirector();
