#pragma once

#include "autoplay/DefaultSolverWebRequestParameter.h"
#include "foundation/Host.h"

// Tells a host, whose address is the setting "SolverLogUrl", how plays ended. A line that it does not take is lost.
// Without an address nothing is sent.
class SolverWebRequest {
 public:
  // Returns at once. Lines go out in order, a few at a time.
  static void SendLog(const DefaultSolverWebRequestParameter& parameter);
  // At the end of a program: waits until all have gone out, but no longer than so many real seconds.
  static Task<> Finish(float seconds);
};
