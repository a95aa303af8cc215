#pragma once

// How far the player has come on the path. Levels are counted from 0.
struct PathProgress {
  // The first level that is not won, or the last one of all.
  static int LastLevel();
  // The one before it, -1 for none, or the last one of all.
  static int LastClearLevelIndex();
};
