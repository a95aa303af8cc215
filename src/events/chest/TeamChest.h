#pragma once

#include <optional>

#include "events/chest/CorletChestProgress.h"
#include "events/team/TeamEvent.h"

// The chest that a team fills together, among the events. One that is over greets the player once more.
class TeamChest : public TeamEvent {
 public:
  TeamChest();
  static void RegisterClasses();

  std::optional<engine::Date> End() const override;
  std::string Season() const override;

  bool HasRow() const override;
  Row GetRow() const override;
  Sign GetSign() const override;
  const char* SignTemplate() const override { return "TeamChestSign"; }
  int OnTheWay() const override { return found_; }
  void Arrive() override { found_ = 0; }

  bool IsGreetingDue() const override { return last_.has_value(); }
  std::optional<std::string> Guide() const override;

 private:
  Task<> Ask() override;
  Task<> Show() override;
  Task<> Greet() override;
  Task<> Finish();

  int found_ = 0;                            // stars of the last level
  std::optional<CorletChestProgress> last_;  // of the event that is over
};
