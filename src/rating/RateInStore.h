#pragma once

// Leads to the game's page in the store, where players rate it. Without a network they hear that, and it is false.
bool RateInStore();
