#pragma once

// Looks for presents from the studio whenever the player's account has logged in.
void WatchForServerGifts();
