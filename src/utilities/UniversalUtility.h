#pragma once

#include <string>
#include <type_traits>

#include "engine/data/Date.h"
#include "engine/data/Files.h"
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

  // Adds a line to a file of its own for each day, for whoever looks into something for longer than a log is kept.
  static bool LogToFile(const std::string& log) {
    return LogToFile(log, "EditorCustomLog/log_" + engine::Date::Now().Text("MM_dd_yyyy") + ".txt");
  }
  static bool LogToFile(const std::string& log, const std::string& filePath) try {
    engine::Files::Append(filePath, log + "\n");
    return true;
  }
  FAILS_WITH(false)
};

// What all checks of a kind of value have in common. It finds nothing wrong by itself.
template <class T>
class ValidatorBase {
 public:
  bool Validate() const { return true; }

 protected:
  ValidatorBase() = default;
};
