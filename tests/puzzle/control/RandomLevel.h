#pragma once

#include "engine/core/Random.h"
#include "puzzle/level/LevelRecords.h"

// A board where anything may lie beside anything: every kind of block and layer, large pieces, gates, spawn rules,
// water, and windows that scroll.
Data::LevelGameData RandomLevel(engine::Random& random);
