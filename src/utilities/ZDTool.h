#pragma once

#include <functional>
#include <vector>

#include "utilities/LineMesh.h"
#include "utilities/Point.h"

// Other rooms have a ZDTool of their own.
namespace ZDCommon {

class ZDTool {
 public:
  // ---- draws ----

  // From `min` up to, but not including, `max`: the game's own randomness, or a row that a seed decides.
  static int Rand(int min, int max);
  static void SetSeed(int seed);
  static void SetUseSeed(bool use);
  // Calls the action on each index from begin to end, both included, in random order until it answers false.
  static void ExecuteForEachRandomIndex(int beginIndex, int endIndex, const std::function<bool(int)>& action);
  // From 0 up to, but not including, `max`: always the same on one device.
  static int GetUniqueIndex(int max);

  // ---- lines ----

  // One line round each group of cells and each gap that they enclose. Cell (x, y) has its middle at its coordinates
  // times the size.
  static engine::Mesh CreateBoundMeshFromBlocks(const std::vector<Point>& cells, Vec2 blockSize, float round,
                                                float lineWidth, float lineUVScale, LineOffset outsideLineOffset,
                                                LineOffset insideLineOffset);
};

}  // namespace ZDCommon
