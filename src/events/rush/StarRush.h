#pragma once

#include "ranking/Race.h"

// The star rush: for two days each new star counts.
class StarRush : public Race {
 public:
  StarRush();
  static void RegisterClasses();

  // Whatever comes next for the player: a name, the invitation, the table.
  Task<> Open(From from) override;

  bool HasRow() const override;
  Row GetRow() const override;
  bool HasSign() const override;
  Sign GetSign() const override;

 private:
  int PointsFor(const LevelWon& won) const override;
};
