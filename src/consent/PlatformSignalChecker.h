#pragma once

#include <string>

#include "consent/AgeCheckResult.h"
#include "foundation/Host.h"

namespace AgeSignals {

enum class AgeSignalUnknownReason : int {
  Unknown,
  NotEligible,
  DeclinedSharing,
  Declared,
  Other,
  VerificationRequired
};
BOOST_DESCRIBE_ENUM(AgeSignalUnknownReason, Unknown, NotEligible, DeclinedSharing, Declared, Other,
                    VerificationRequired)

// What the device's store has decided about its user. A later answer takes the place of an earlier one.
class Model {
 public:
  static Model& Current();

  bool IsAgeCheckCompleted = false;
  bool IsSupervised = false;
  int AgeLower = -1, AgeUpper = -1;
  SignificantChangeStatus SignificantChange = SignificantChangeStatus::Ok;

  void Verified() { Decide({}); }
  void Supervised(int ageLower, int ageUpper, SignificantChangeStatus significantChange);
  // Whoever is not known to be supervised is not.
  void Unknown(AgeSignalUnknownReason reason);
  void Error(const std::string& message);

 private:
  void Decide(Model decision);
};

// Asks the device's store.
class PlatformSignalChecker {
 public:
  // There is one that can be asked.
  static bool IsInit();
  // Ends with its decision, or when it has taken too long.
  static Task<> CheckAge();
};

// How long the store may take: longer while it has a question of its own on the screen, after which it gets its first
// time anew. Only time that the player could see counts.
class AndroidNativeWait {
 public:
  static constexpr float NativeTimeoutSeconds = 5, AccessRequestTimeoutSeconds = 60, MaxFrameDeltaSeconds = 0.1f;

  void OnAccessRequestStarted() { isRequestOpen_ = true; }
  void OnAccessRequestFinished();
  bool IsAccessRequestInProgress() const { return isRequestOpen_; }
  // Whether the time is up.
  bool Advance(float deltaSeconds);

 private:
  float nativeElapsed_ = 0, accessElapsed_ = 0;
  bool isRequestOpen_ = false;
};

}  // namespace AgeSignals
