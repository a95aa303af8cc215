/*
 * Declares the team battle as one of the live events, adding only isHeard_ as state of its own.
 */
#pragma once

#include "events/team/TeamEvent.h"

// The battle of teams among the events.
class TeamBattle : public TeamEvent {
 public:
  TeamBattle();
  static void RegisterClasses();

  std::optional<engine::Date> End() const override;
  std::string Season() const override;

  bool HasRow() const override;
  Row GetRow() const override;
  bool HasSign() const override;
  Sign GetSign() const override;

 private:
  Task<> Ask() override;
  Task<> Show() override;
  Task<> Greet() override { co_return; }

  // Whether the last refresh or join got a clear answer; false until the first one.
  bool isHeard_ = false;
};
