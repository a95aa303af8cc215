#pragma once

#include <string_view>

// Opens the first `count` levels as won, and the one behind them to be played. `stars` gives one digit for each, the
// highest level first; levels without one get three. Nothing that the player has is taken away.
void ProcessOfferPack(int count, std::string_view stars = {});
