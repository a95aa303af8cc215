#pragma once

#include <string>
#include <vector>

#include "autoplay/IBaseSheetData.h"

// How hard a level is, as a line that can be compared with those above and below it:
//   level  29  ##########..........  54 %   of 20 moves: 11 19 32   stars: 5500 11500 22000
// The share is that of plays won within the level's own moves, whatever they were given. Behind it stands how many
// moves were enough for 10, 50 and 90 % of all wins. Last come the scores that 98, 75 and 37 % of the wins within the
// level's own moves reach, to the nearest 500: the marks for its stars.
class WinCurve {
 public:
  void Add(const IBaseSheetData& play);
  int PlayCount() const { return plays_; }
  std::string Line() const;

 private:
  int level_ = 0, moves_ = 0, plays_ = 0;
  std::vector<int> wins_;    // the moves of each
  std::vector<int> scores_;  // of those within the level's own moves
};
