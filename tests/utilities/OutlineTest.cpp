/*
 * Checks the way from cells to a drawn frame. CellOutlines turns cells into closed outlines, one
 * kind around groups and one around the gaps within them; line meshes are then laid along such
 * points, with corners cut. The expected numbers fix the direction of walking, the count of points
 * and the results of seeded random numbers.
 */
#include <gtest/gtest.h>

#include "utilities/CellOutlines.h"
#include "utilities/LineMesh.h"
#include "utilities/MSRandom.h"
#include "utilities/ZDTool.h"

namespace {

// The eight cells around (2, 2), which stays free as a gap.
std::vector<Point> Ring() { return {{1, 1}, {2, 1}, {3, 1}, {1, 2}, {3, 2}, {1, 3}, {2, 3}, {3, 3}}; }

TEST(CellOutlinesTest, OneCellIsWalkedCounterClockwise) {
  const CellOutlines outlines({{2, 1}});
  ASSERT_EQ(outlines.groups.size(), 1u);
  // A cell reaches from one less than its numbers up to them, so (2, 1) spans x 1 to 2 and y 0 to
  // 1. The first point is repeated to close the line.
  EXPECT_EQ(outlines.groups[0], (CellOutline{{1, 0}, {2, 0}, {2, 1}, {1, 1}, {1, 0}}));
  EXPECT_TRUE(outlines.gaps.empty());
}

TEST(CellOutlinesTest, ACornerJoinsCellsButNotGaps) {
  EXPECT_EQ(CellOutlines({{0, 0}, {1, 1}}).groups.size(), 1u);
  EXPECT_EQ(CellOutlines({{0, 1}, {1, 0}}).groups.size(), 1u);
  EXPECT_EQ(CellOutlines({{0, 0}, {2, 0}}).groups.size(), 2u);
  const CellOutlines ring(Ring());
  EXPECT_EQ(ring.groups.size(), 1u);
  ASSERT_EQ(ring.gaps.size(), 1u);
  EXPECT_EQ(ring.gaps[0], (CellOutline{{1, 1}, {2, 1}, {2, 2}, {1, 2}, {1, 1}}));
  // Two gaps that meet at a corner in a block of 4 x 4.
  std::vector<Point> block;
  for (int x = 0; x < 4; ++x)
    for (int y = 0; y < 4; ++y)
      if ((x != 1 || y != 1) && (x != 2 || y != 2)) block.emplace_back(x, y);
  EXPECT_EQ(CellOutlines(block).gaps.size(), 2u);
}

TEST(LineMeshTest, ThePictureRepeatsAWholeNumberOfTimes) {
  // Length 2.4 shows the picture 2 times and 2.5 shows it 3 times, stretched or squeezed to fit.
  for (const auto& [length, end] : {std::pair{2.4f, 2.0f}, {2.5f, 3.0f}}) {
    const engine::Mesh line = CreateLineMesh({{0, 0}, {length, 0}}, 2, 1, false, false, LineOffset::Outer);
    EXPECT_EQ(line.vertices.back().texture, (Vec2{end, 0}));
    EXPECT_EQ(line.Bounds(), (engine::Box{0, 0, length, 2}));
  }
}

TEST(LineMeshTest, RightAnglesAreCut) {
  // Each right angle becomes 3 points, the closing one too: 5 * 3, and (1, 0) on the straight
  // stays one, which makes 16.
  EXPECT_EQ(MakeRound({{0, 0}, {1, 0}, {2, 0}, {2, 1}, {0, 1}, {0, 0}}, 0.1f).size(), 16u);
  const engine::Mesh frame =
      ZDCommon::ZDTool::CreateBoundMeshFromBlocks(Ring(), {1, 1}, 0.1f, 0.2f, 1, LineOffset::Outer, LineOffset::Inner);
  // Two vertices a point: 8 straight points and 5 corners outside, 5 corners around the gap, 76 in
  // all.
  EXPECT_EQ(frame.vertices.size(), 2u * (8 + 5 * 3 + 5 * 3));
}

TEST(ZDToolTest, ASeedDecidesTheRow) {
  World world;
  Zandor::MSRandom random(0);
  EXPECT_EQ(random.Next(), 38);
  ZDCommon::ZDTool::SetSeed(0);
  // An empty range gives its only number.
  EXPECT_EQ(ZDCommon::ZDTool::Rand(5, 5), 5);
  EXPECT_EQ(ZDCommon::ZDTool::Rand(0, 10), 8);
}

}  // namespace
