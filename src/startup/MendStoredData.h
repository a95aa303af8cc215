#pragma once

// Of what damage to the store has taken, the player's own comes back as it was at the last sound start. The studio
// hears of the damage.
void MendStoredData();
