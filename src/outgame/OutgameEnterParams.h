#pragma once

// With which the screen between levels opens.
struct OutgameEnterParams {
  const char* screen = "OutgameMain";
  bool isClear = false;            // the player comes from a won level
  bool isPlayedLastLevel = false;  // which was the newest one
  int prevStar = 0, currStar = 0;  // of that level, before and now
  bool opensAnew = false;          // the player has not been away: what it shows has changed
};
