#pragma once

#include <functional>
#include <string>

namespace engine {

struct AgeSignal {
  enum class Kind { Verified, Supervised, Unknown, Error } kind = Kind::Unknown;
  int ageLower = -1, ageUpper = -1;
  int approval = 0;  // of the latest significant change
  std::string message;
};

// What the device's store knows of the age of its user.
class AgeSignals {
 public:
  virtual ~AgeSignals() = default;
  virtual void Ask(std::function<void(const AgeSignal&)> onAnswer) = 0;
};

}  // namespace engine
