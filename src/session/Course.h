#pragma once

#include "foundation/Host.h"

// How levels are played: what is at stake, what counts for the player, and where they lead.
struct Course {
  // A person's attempt costs a life, is told to logs, events and OnLevelWon, and gets what the profile has: the winning
  // streak, boosters, easier colours after failures. Any other level leaves the profile as it was, and no popup stands
  // around it.
  bool isAttempt = true;
  bool keepsRecord = true;  // stars and score; a won level opens the next
  bool isLeague = false;    // the champions league, with a look of its own
  bool teaches = true;      // tutorials show
  bool isEasy = false;      // the easier colours come at once

  // The level with which Play begins.
  std::function<int()> nextStage{};
  // How the player counts that, where it is not by the path.
  std::function<int()> nextNumber{};
  // Where a level leads that is no attempt, once it is won or lost, or left before its end.
  std::function<void(bool isOver)> leave{};

  // The automatic player begins each level, and waits for its end.
  bool IsMeasured() const { return !isAttempt && !leave; }

  static Course Path();
  static Course League();
  // A level of the editor.
  static Course Trial(std::function<void(bool isOver)> leave);
  static Course Measured();

  // The league's levels follow from its season, which knows them better.
  static void SetLeague(std::function<int()> nextStage, std::function<int()> nextNumber);

  // What the player calls the level that is offered or played.
  static int NumberOf(int stage);

  // The play screen's own while that is open, otherwise the lobby's.
  static const Course& Current();
  static void SetLobby(Course course);
  static void SetPlay(std::optional<Course> course);
};
