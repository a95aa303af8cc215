#pragma once

#include <string>

// Knows offensive words. A word counts only as a whole: between letters and digits of the Latin alphabet none is
// sought.
class BadWordFilter {
 public:
  static bool IsContainBadWord(const std::string& text);
};
