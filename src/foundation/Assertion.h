#pragma once

#include <string_view>

class Assertion {
 public:
  // Writes an error with the message when the condition does not hold. The caller goes on.
  static void Check(bool condition, std::string_view message);
};
