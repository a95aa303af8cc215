#pragma once

#include "puzzle/level/LevelRecords.h"

// The points for what is destroyed. 0 for kinds that give none.
namespace BlockScore {

int GetScore(const BlockInfo& info);
int GetLayerScore(const LayerInfo& info);

}  // namespace BlockScore
