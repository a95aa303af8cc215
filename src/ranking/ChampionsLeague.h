#pragma once

#include "outgame/LiveEvent.h"

// The champions league: closed until the last levels are won, then the player's rank and the season's end. Its sign
// leads into the league's own lobby.
class ChampionsLeague : public LiveEvent {
 public:
  static constexpr int visibleLevel = 2580, openLevel = 2600;  // levels won

  ChampionsLeague();

  std::optional<engine::Date> End() const override;
  std::string Season() const override;
  Task<> Open(From from) override;

  bool HasRow() const override;
  Row GetRow() const override;
  bool HasSign() const override;
  Sign GetSign() const override;

  // Once a season it invites those who are far enough.
  bool IsGreetingDue() const override;
  std::optional<std::string> Guide() const override;
};
