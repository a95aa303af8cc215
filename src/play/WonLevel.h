#pragma once

#include "puzzle/level/ScoreInfo.h"

// What a won level brings to the player's records.
struct WonLevel {
  int prevStar = 0;         // the level's stars before
  bool isFirstWin = false;  // it had never been won

  // Keeps the better of both results, pays new stars, opens the next level and lengthens the winning streak.
  static WonLevel Keep(const ScoreInfo& scoreInfo);
};

// Tells everybody who counts won levels.
void ReportWin(const WonLevel& won);
