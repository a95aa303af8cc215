/*
 * Checks how a board's directions decide between still air, wind and water, and how places on the
 * screen map to cells. LevelOf builds a level from a size alone or from drawn rows. SetMapState
 * reads it, fills in missing directions and leaves its verdict in MapStatus::Current.
 */
#include "puzzle/level/MapStatus.h"

#include <gtest/gtest.h>

#include "foundation/Host.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/level/LevelData.h"

namespace {

Data::LevelData LevelOf(int width, int height) {
  Data::LevelData level;
  level.width = width;
  level.height = height;
  return level;
}

// Rows from the top; '.' flows nowhere.
Data::LevelData LevelOf(const std::vector<std::string>& rows) {
  Data::LevelData level = LevelOf(static_cast<int>(rows[0].size()), static_cast<int>(rows.size()));
  // Cells go column by column and from the bottom up, while the rows are drawn from the top, so y
  // runs backwards. The place of a sign in the string is its direction number: '.' is 0, 'v' is 1
  // and '>' is 4.
  for (std::size_t x = 0; x < rows[0].size(); ++x)
    for (std::size_t y = rows.size(); y-- > 0;)
      level.directionInfo.emplace_back(static_cast<int>(std::string(".v^<>").find(rows[y][x])), 0);
  return level;
}

TEST(BoardGeometry, TheFlowTellsWaterFromWind) {
  const World world;
  const struct {
    std::vector<std::string> rows;
    MapState state;
  } cases[] = {
      {{"vvv", "v.v"}, MapState::NONE},
      {{"vvv", "v>v"}, MapState::WIND},
      {{"vvv", "^^^", ".^^"}, MapState::WATER},
      {{"vvv", "v^^", "^^^"}, MapState::WIND},  // beside the first one that rises
      {{"v<v", "^^^"}, MapState::WIND},
      {{"^^^", "^v^"}, MapState::WIND},
  };
  for (const auto& [rows, state] : cases) {
    Data::LevelData level = LevelOf(rows);
    MapStatus::SetMapState(level);
    EXPECT_EQ(MapStatus::Current(), state) << rows[0] << '/' << rows[1];
  }
}

TEST(BoardGeometry, ALevelWithoutFlowFallsUnlessItHoldsWater) {
  const World world;
  Data::LevelData level = LevelOf(2, 3);
  MapStatus::SetMapState(level);
  const DirectionInfo plain(+DirectionType::DOWN, 0), entry(+DirectionType::DOWN, +InDirectionType::DOWN);
  // Two columns of three cells: each falls, and cells 2 and 5, the tops of the columns, are also
  // where blocks come in.
  EXPECT_EQ(level.directionInfo, (std::vector{plain, plain, entry, plain, plain, entry}));
  EXPECT_EQ(MapStatus::Current(), MapState::NONE);

  // A goal that asks for water is enough, even without a board. The directions stay empty then.
  Data::LevelData watered;
  watered.missionInfo = {{.missionType = +MissionType::BLOCK, .type = +BlockType::WATER}};
  MapStatus::SetMapState(watered);
  EXPECT_TRUE(watered.directionInfo.empty());
  EXPECT_EQ(MapStatus::Current(), MapState::WATER);
}

TEST(BoardGeometry, APlaceBelongsToTheNearestCell) {
  const World world;
  // Row 11 needs a board taller than the usual 9; the height is put back at the end for whatever
  // runs next.
  Coordinate::Now().height = 12;
  for (const Point cell : {Point{0, 0}, Point{8, 11}, Point{3, 7}})
    EXPECT_EQ(Coordinate::WorldToPuzzle(Coordinate::PuzzleToWorld(cell)), cell);
  // Ties go to the even number: 2.5 becomes 2 and 3.5 becomes 4.
  EXPECT_EQ(Coordinate::WorldToPuzzle(Coordinate::PuzzleToWorld(2.5f, 3.5f)), (Point{2, 4}));
  EXPECT_EQ(Coordinate::IndexToPuzzle(Coordinate::PuzzleToIndex(4, 5)), (Point{4, 5}));
  Coordinate::Now().height = 9;
}

}  // namespace
