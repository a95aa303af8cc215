#pragma once

#include "foundation/Host.h"

// A routine that waits by counting: each `co_yield` gives the game seconds until its next step, 0 for the next frame.
using MicroSteps = engine::Steps<float>;

// Names a running micro-routine; empty when there is nothing left to run.
struct MicroRoutine {
  int UId = 0;
  explicit operator bool() const { return UId != 0; }
  friend bool operator==(MicroRoutine, MicroRoutine) = default;
};
