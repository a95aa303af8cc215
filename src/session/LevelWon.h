#pragma once

#include "foundation/Host.h"

// A thing that a won level has brought, as the clear popup shows it.
struct Find {
  std::string sprite;
  int count = 1;
};

// A level is won and its stars are kept.
struct LevelWon {
  int stage = 0;
  int number = 0;    // what the player calls it
  int prevStar = 0;  // its stars before; the league has none
  int star = 0;
  int score = 0;
  int movesLeft = 0;  // when its goals were met
  int bears = 0;      // freed for the event shop
  bool isLeague = false;
  std::vector<Find> finds{};

  int NewStars() const { return std::max(star - prevStar, 0); }
};

// Raised once for each win, before any of it is shown. What a listener keeps is saved together with the stars, and what
// it adds to the finds is the player's already.
inline Event<LevelWon&>& OnLevelWon() { return World::Current().Own<Event<LevelWon&>>(); }
