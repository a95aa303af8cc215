#pragma once

#include "foundation/Singleton.h"

// The mission of the weekday: each day asks for something else that levels bring.
class CollectionSystem : public Singleton<CollectionSystem> {
 public:
  bool isAnimation = false;  // what the last level brought still waits to be shown
  int countGap = 0;          // how much that is

  // Sunday is 0.
  static int GetDayOfWeek();
};
