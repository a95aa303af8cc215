/*
 * Draws random numbers that a seed can make repeatable, derives a number from the device's id, and
 * builds the outlines of groups of cells as a mesh. Rand, SetSeed and SetUseSeed share one Seeded
 * record that belongs to the current world. ExecuteForEachRandomIndex shuffles with the world's
 * own randomness even while a seed is on.
 */
#include "utilities/ZDTool.h"

#include <algorithm>
#include <numeric>

#include "engine/device/Device.h"
#include "foundation/Debugger.h"
#include "foundation/Guard.h"
#include "utilities/CellOutlines.h"
#include "utilities/MSRandom.h"

namespace ZDCommon {

namespace {
struct Seeded {
  bool isOn = false;
  Zandor::MSRandom row{0};
};
Seeded& Now() { return World::Current().Own<Seeded>(); }
}  // namespace

int ZDTool::Rand(int min, int max) {
  if (!Now().isOn) return World::Current().random.Range(min, max);
  Debugger::Assert(max >= min, "ZDTool.Rand - Min can not be larger than the Max.");
  // An empty range takes nothing from the row, so the numbers after it stay the same.
  return min == max ? min : Now().row.Next(min, max);
}

// Starts the row afresh and switches it on. SetUseSeed only turns the switch: the row goes on
// where it stopped, or begins from seed 0 if none was set.
void ZDTool::SetSeed(int seed) { Now() = {.isOn = true, .row = Zandor::MSRandom(seed)}; }
void ZDTool::SetUseSeed(bool use) { Now().isOn = use; }

void ZDTool::ExecuteForEachRandomIndex(int beginIndex, int endIndex, const std::function<bool(int)>& action) try {
  // From 2 to 5 there are 5 - 2 + 1 = 4 indices. An end below the beginning gives no calls.
  std::vector<int> indices(static_cast<std::size_t>(std::max(0, endIndex - beginIndex + 1)));
  std::iota(indices.begin(), indices.end(), beginIndex);
  std::ranges::shuffle(indices, World::Current().random);
  for (int index : indices)
    if (!action(index)) break;
}
FAILS_WITH()

int ZDTool::GetUniqueIndex(int max) try {
  const std::string& id = engine::Device::Current().Id();
  const int sum = std::accumulate(id.begin(), id.end(), 0, [](int a, unsigned char letter) { return a + letter; });
  // An id "AB" sums to 65 + 66 = 131, so a `max` of 10 gives 1. Zero cannot divide, and returns
  // the whole sum.
  return max == 0 ? sum : sum % max;
}
FAILS_WITH(Fail)

engine::Mesh ZDTool::CreateBoundMeshFromBlocks(const std::vector<Point>& cells, Vec2 blockSize, float round,
                                               float lineWidth, float lineUVScale, LineOffset outsideLineOffset,
                                               LineOffset insideLineOffset) try {
  engine::Mesh mesh;
  const auto draw = [&](const CellOutline& outline, bool isGap) {
    std::vector<Vec2> path;
    // Cells have their middles at whole coordinates, so corners lie half a cell further: corner
    // (2,3) with blocks of 10 by 10 becomes (25,35).
    for (Point corner : outline)
      path.push_back(Vec2{static_cast<float>(corner.x) + 0.5f, static_cast<float>(corner.y) + 0.5f} * blockSize);
    mesh.Add(CreateLineMesh(MakeRound(path, round), lineWidth, lineUVScale, isGap, true,
                            isGap ? insideLineOffset : outsideLineOffset));
  };
  const CellOutlines outlines(cells);
  for (const CellOutline& outline : outlines.groups) draw(outline, false);
  for (const CellOutline& outline : outlines.gaps) draw(outline, true);
  return mesh;
}
FAILS_WITH({})

}  // namespace ZDCommon
