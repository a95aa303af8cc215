#pragma once

#include <string_view>

// A cheap look at a reply before the JSON reader takes it: whether it is an object or a list whose brackets match. A
// text that fails it counts as none. From any thread.
class JsonValidator {
 public:
  static bool Validate(std::string_view json);
};
