#pragma once

#include <string>

namespace utility {

// Puts each device into one of a number of groups, for good.
class UserUniqueIndex {
 public:
  // From 0 up to, but not including, `max`. Not ZDTool's number.
  static int GetUniqueIndex(int max);
  // 16 bytes that stand for the device.
  static std::string HashedVid();
};

}  // namespace utility
