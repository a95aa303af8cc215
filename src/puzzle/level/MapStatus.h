#pragma once

// What the whole board is under: a plain one, one with a water level, or one with arrows that show its wind.
enum class MapState : int { NONE, WATER, WIND };

struct MapStatus {
  static inline MapState mapState = MapState::NONE;
};
