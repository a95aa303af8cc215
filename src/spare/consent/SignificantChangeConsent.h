#pragma once

#include <functional>
#include <string>

#include "consent/AgeCheckResult.h"
#include "foundation/Singleton.h"

namespace AgeSignals {

// On phones whose store leaves it to the game to ask a supervised player's parents for each significant change of the
// game. What they said last is kept.
class SignificantChangeConsent : public Singleton<SignificantChangeConsent> {
 public:
  // How the phone asks them; its half answers with `Report`.
  std::function<void(const std::string& changeId, const std::string& updateDescription)> ask;

  SignificantChangeStatus Current() const;
  bool RequiresConsent() const { return Current() != SignificantChangeStatus::Ok; }
  Event<bool> OnRequiresChanged;
  Event<SignificantChangeStatus> OnResponseReceived;

  // The game now has that change. Nobody is asked twice for what was approved.
  void Request(const std::string& changeId, const std::string& updateDescription);
  // Tells the player of a refusal. Not if he could play on until the request: then the phone has just told him.
  void Report(bool approved);

 private:
  void SetCurrent(SignificantChangeStatus status);
  bool isNoticeDue_ = false;
};

}  // namespace AgeSignals
