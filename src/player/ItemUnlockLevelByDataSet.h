#pragma once

// From which level, counted from 1, each booster of the play screen can be used. The data set says so; one must be
// loaded.
struct ItemUnlockLevelByDataSet {
  static int DRILL();
  static int ROW();
  static int COL();
  static int SHUFFLE();
};
