#pragma once

#include "spare/android/JavaBridge.h"

// Writes into the log whenever the phone wants memory back.
class MemoryReporter {
 public:
  // Once, and for as long as the program runs.
  static void StartReporting(JavaBridge& java);
};
