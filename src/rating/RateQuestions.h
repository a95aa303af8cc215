#pragma once

#include "foundation/Host.h"

enum class RateType : int { LOVE, NOTREALLY, CLOSE };
template <>
struct engine::FailureOf<RateType> {
  static RateType Value() { return RateType::CLOSE; }
};

// Whether the player likes the game so far; and what follows from it.
struct HavingFunQuestion {
  using Answer = RateType;
  const char* screen = "HavingFunPopup";
};
struct RateQuestion {
  const char* screen = "RatePopup";
};
struct FeedbackQuestion {
  const char* screen = "FeedbackPopup";
};
