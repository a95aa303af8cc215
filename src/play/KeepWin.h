#pragma once

#include "session/LevelWon.h"

struct ScoreInfo;

// What a won level brings to the player's records.

// The level is won and opens the next, whatever becomes of its bonus.
void KeepWin();

// Keeps the better of both results and pays new stars.
LevelWon KeepStars(const ScoreInfo& scoreInfo);

// Tells the services that count won levels.
void ReportWin(const LevelWon& won);

// Coins for the new stars, which are in the piggy bank then.
int FillPiggyBank(const LevelWon& won);
