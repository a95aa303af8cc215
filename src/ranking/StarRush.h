#pragma once

#include "outgame/LiveEvent.h"

// The star rush: a race for stars that can be joined, runs, and then holds a prize.
class StarRush : public LiveEvent {
 public:
  StarRush();

  std::optional<engine::Date> End() const override;
  // Whatever comes next for the player: a name, the invitation, the table.
  Task<> Open(From from) override;

  bool HasRow() const override;
  Row GetRow() const override;
  bool HasSign() const override;
  Sign GetSign() const override;

 private:
  enum class State { None, Joinable, InProgress, Claim };
  static State CurrentState();
};
