#pragma once

#include <functional>
#include <string>

#include "engine/services/AgeSignals.h"
#include "foundation/Host.h"

// What the other phone system knows of the age of its user. Its half of the game answers with messages, records in JSON
// whose members are all texts.
class AgeiOSListener : public engine::AgeSignals {
 public:
  // As long as the phone has no screen for its question, it says so and is asked again: a second later, three times.
  static constexpr const char* RetriableViewControllerError = "ViewControllerNotReady";

  explicit AgeiOSListener(std::function<void()> askPhone) : askPhone_(std::move(askPhone)) {}
  void Ask(engine::AgeListener listener) override;

  // Means nothing while nobody has asked. {"error", "invalid", "lowerBound", "upperBound", "ageRangeDeclaration"}
  void ResponseAgeRange(const std::string& message);
  // {"status", "error"}: what the player's parents say to a change of the game.
  static void ResponseSignificantChange(const std::string& message);

 private:
  std::function<void()> askPhone_;
  engine::AgeListener listener_;
  int retriesLeft_ = 3;
};
