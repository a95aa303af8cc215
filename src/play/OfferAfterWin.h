#pragma once

#include <optional>

// A sale that stands between a won level and the lobby. Where the store has no such screen, the lobby follows at once.
struct OfferQuestion {
  const char* screen;
};

// The one that is due after the chosen level, if any. It counts as shown.
std::optional<OfferQuestion> TakeOfferAfterWin();
