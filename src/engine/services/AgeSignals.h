#pragma once

#include <functional>
#include <string>

namespace engine {

// What a store tells of the age of the device's user.
struct AgeSignal {
  enum class Kind { Verified, Supervised, Unknown, Error } kind = Kind::Unknown;
  std::string text;  // why the store does not know, or what went wrong

  // Of a supervised user.
  int ageLower = -1, ageUpper = -1;  // -1: no bound
  std::string status;                // "SUPERVISED_APPROVAL_PENDING"
  std::string id, approvalDate;
};

struct AgeListener {
  // The store has a question of its own for the user, and is done with it.
  std::function<void()> onRequestOpened, onRequestClosed;
  std::function<void(const AgeSignal&)> onAnswer;
};

// What the device's store knows of the age of its user.
class AgeSignals {
 public:
  virtual ~AgeSignals() = default;
  virtual void Ask(AgeListener listener) = 0;
};

}  // namespace engine
