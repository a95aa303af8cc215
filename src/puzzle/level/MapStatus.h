#pragma once

#include "puzzle/level/LevelRecords.h"

namespace Data {
struct LevelData;
}

// What the whole board is under: a plain one, one with a water level, or one with arrows that show its wind.
enum class MapState : int { NONE, WATER, WIND };

// Everything falls, and new blocks enter at the top.
std::vector<DirectionInfo> PlainFlow(int width, int height);

struct MapStatus {
  static MapState Current();

  // Finds the state of a level that begins. One that says nothing of its flow gets the plain one, written into the
  // level: everything falls, and new blocks enter at the top.
  static void SetMapState(Data::LevelData& currentLevel);
};
