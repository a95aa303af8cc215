#pragma once

#include <optional>

#include "puzzle/level/ScoreInfo.h"

// The level is won and opens the next, whatever becomes of its bonus.
void KeepWin();

// What a won level brings to the player's records.
struct WonLevel {
  int star = 0;
  int prevStar = 0;         // the level's stars before

  // Keeps the better of both results, pays new stars and lengthens the winning streak.
  static WonLevel Keep(const ScoreInfo& scoreInfo);
};

// Tells everybody who counts won levels. `collected` is what the attempt has brought to the weekday's mission.
void ReportWin(const WonLevel& won, int collected);

// Coins for the new stars, which are in the piggy bank then.
int FillPiggyBank(const WonLevel& won);

// Pieces of a friend for new stars: whose and how many.
struct FoundPieces {
  int key = 0, count = 0;
};
std::optional<FoundPieces> FindPieces(const WonLevel& won);
