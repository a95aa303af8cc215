#pragma once

#include "puzzle/views/BlockHandler.h"

// What the specials have in common.

inline BlockItem RandomLine() { return World::Current().random.Range(0, 2) == 1 ? BlockItem::ROW : BlockItem::COL; }

// One of several, or nothing of none.
template <class T>
T Draw(const std::vector<T>& several) {
  if (several.empty()) return {};
  return several[static_cast<std::size_t>(World::Current().random.Range(0, static_cast<int>(several.size())))];
}

// Where the effect of something on the board plays.
inline Vec3 InFront(const Ref<SceneObject>& object) { return object->WorldPosition() + Vec3{0, 0, -5}; }
inline Vec3 InFront(const Ref<Component>& view) { return InFront(&view->Object()); }

// What the hand feels of them, in milliseconds.
constexpr int tickOfSpecial = 12, thumpOfBomb = 45;

// A pinwheel sends a beam to each block of its colour, one after the other, and then takes them all at once.
constexpr float gatherStep = 0.1f;
inline float GatherTime(std::size_t blocks) { return blocks == 0 ? 0 : gatherStep * static_cast<float>(blocks) + 0.7f; }
