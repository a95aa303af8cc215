#pragma once

#include "ranking/Race.h"

// The champions league: a race of a week, for whoever has won the path. It has a lobby of its own, and levels in an
// order of their own; each of them brings a trophy.
class ChampionsLeague : public Race {
 public:
  ChampionsLeague();
  static void RegisterClasses();

  // So many levels must be won.
  static int OpenLevel();
  static bool IsLocked();
  // What the player has won already belongs to the season that runs.
  bool IsHome() const { return !IsLocked() && Kept().IsRunning(); }

  // The season's next level: how the player counts it, and which of the game's it is.
  int NextNumber() const { return Score() + 1; }
  int NextStage() const;
  int SeasonNumber() const;

  void OnVisit() override;
  Task<> Open(From from) override;

  bool HasRow() const override;
  Row GetRow() const override;
  bool HasSign() const override;
  Sign GetSign() const override;
  int OnTheWay() const override { return newTrophies_; }
  void Arrive() override { newTrophies_ = 0; }

  // Once a season it invites those who are far enough.
  bool IsGreetingDue() const override;
  std::optional<std::string> Guide() const override;

 private:
  int PointsFor(const LevelWon& won) const override;
  bool IsJoinedByPlaying() const override { return true; }
  Task<> Invite();
  Task<> Enter();

  int newTrophies_ = 0;             // which the lobby has still to show
  std::optional<int> placeBefore_;  // without them
};
