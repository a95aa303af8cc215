#pragma once

#include <string>

#include "engine/data/Date.h"

// The bundle for those who came out on top. It comes again and again, and each time bears the name of its end: the
// milliseconds since 1970.
class VictoriousOffer {
 public:
  // The one that was shown last; empty when there was none.
  static std::string Id();
  static void Show(const std::string& id);
  static engine::TimeSpan TimeLeft();
  // Neither over nor bought.
  static bool IsOpen();
  static void SetBought();
};
