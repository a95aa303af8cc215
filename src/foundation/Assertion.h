#pragma once

#include <string_view>

class Assertion {
 public:
  // Success when the condition holds. Otherwise an error with the message is written, and the caller goes on with Fail.
  static int Check(bool condition, std::string_view message);
};
