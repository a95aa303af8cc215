#pragma once

#include <optional>

#include "store/OfferQuestions.h"

// The sale that stands between the chosen level, once it is won, and the lobby, if any. It counts as shown. Where the
// store has no such screen, the lobby follows at once.
std::optional<OfferQuestion> TakeOfferAfterWin();
