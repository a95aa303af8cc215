#pragma once

#include <type_traits>

#include "foundation/Guard.h"

class UniversalUtility {
 public:
  // Calls what may be missing and may fail. False if it failed.
  template <class Action, class... Parameters>
  static bool InvokeSafely(const Action& action, const Parameters&... parameters) try {
    if constexpr (std::is_constructible_v<bool, const Action&>)
      if (!action) return true;
    action(parameters...);
    return true;
  }
  FAILS_WITH(false)
};
