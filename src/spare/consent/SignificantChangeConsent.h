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
  // A player who had to wait already hears that he still does.
  void Report(bool approved);

 private:
  void SetCurrent(SignificantChangeStatus status);
  bool isNoticeDue_ = false;
};

}  // namespace AgeSignals
