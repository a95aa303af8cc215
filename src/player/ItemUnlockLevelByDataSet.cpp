/*
 * Answers from the loaded root, and with the defaults of Data::ItemUnlockLevel where the data set
 * brings no levels of its own.
 */
#include "player/ItemUnlockLevelByDataSet.h"

#include "player/Root.h"

static Data::ItemUnlockLevel Levels() { return Root::Data().itemUnlockLevel.value_or(Data::ItemUnlockLevel{}); }

int ItemUnlockLevelByDataSet::DRILL() { return Levels().drill; }
int ItemUnlockLevelByDataSet::ROW() { return Levels().row; }
int ItemUnlockLevelByDataSet::COL() { return Levels().col; }
int ItemUnlockLevelByDataSet::SHUFFLE() { return Levels().shuffle; }
