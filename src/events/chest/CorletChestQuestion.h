#pragma once

#include "engine/data/Date.h"
#include "events/chest/CorletChestProgress.h"

// The chest of a team, in the event that runs or in one that is over. What it holds is paid and flies home from there.
struct CorletChestQuestion {
  using Answer = bool;  // a share is still there, since nobody answers
  const char* screen = "CorletChestPopup";
  CorletChestProgress progress;
  engine::Date end;
};
