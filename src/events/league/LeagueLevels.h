#pragma once

// The levels of a league season come in an order of their own, the same for all players: first those behind the end of
// the path, then the path's.
namespace LeagueLevels {

// The stage that follows so many won ones. Whoever has won them all gets any.
int StageAfter(int won, int season);

}  // namespace LeagueLevels
