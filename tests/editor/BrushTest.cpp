/*
 * Paints and erases with brushes on small levels read from text and compares the outcome as a
 * picture or as a row of digits. Picture turns layers and blocks into letters, and ways turns the
 * flow of the cells into pairs of digits. Each case of the table gets a fresh level, paints, then
 * erases, and must end with a level that can still be written as text.
 */
#include "editor/Brush.h"

#include <gtest/gtest.h>

#include "puzzle/level/LevelText.h"

namespace {

using Kind = Brush::Kind;

BlockInfo Obstacle(BlockBlocker kind, int life = 0) { return {+BlockType::BLOCKER, +kind, life, 0}; }

// A letter for each cell: what the text of a level calls it, or ! for a gate.
std::vector<std::string> Picture(const Data::LevelGameData& level) {
  std::vector<std::string> rows(static_cast<std::size_t>(level.height),
                                std::string(static_cast<std::size_t>(level.width), '?'));
  for (int x = 0; x < level.width; ++x)
    for (int y = 0; y < level.height; ++y) {
      const std::size_t i = PlaceOf(level, {x, y});
      const LayerInfo& layer = level.layerInfo[i];
      const BlockInfo& block = level.blockInfo[i];
      // y counts from the bottom, the rows of the picture from the top: at height 2, y = 1 lands
      // in row 0. The order of the questions matters, as a gate hides a cage in the same cell, and
      // both hide a block.
      rows[static_cast<std::size_t>(level.height - 1 - y)][static_cast<std::size_t>(x)] =
          layer.layerType == LayerType::EMPTY          ? ' '
          : layer.layerType2 == LayerType2::SINKERHOLE ? '!'
          : layer.layerType == LayerType::CAGE         ? 'c'
          : block.Is(BlockType::NONE)                  ? '_'
          : block.Is(BlockBlocker::HIVE)               ? 'H'
          : block.Is(BlockBlocker::HIVENEIGHBOR)       ? 'h'
          : block.Is(BlockBlocker::BRICK)              ? '#'
                                                       : '.';
    }
  return rows;
}

}  // namespace

TEST(Brush, PaintsAndErasesWhatACellCanTake) {
  const Brush cage{.kind = Kind::Layer, .layer{+LayerType::CAGE, 1, 0}}, gate{.kind = Kind::Gate};
  const Brush brick{.kind = Kind::Block, .block = Obstacle(BlockBlocker::BRICK)};
  // A hive fills two by two cells, up and to the right of its main cell. So on the board below {2,
  // 0} fails at the empty column 3 and {0, 1} at the top edge.
  const Brush hive{.kind = Kind::Block, .block = Obstacle(BlockBlocker::HIVE, 2)};
  struct Case {
    const char* what;
    // An eraser need not match the block: a brick brush on the main cell {0, 0} takes the whole
    // hive, on a part it does nothing. A cage brush on a part removes that cell, and the hive with
    // it.
    std::vector<std::pair<const Brush*, Point>> paints, erases;
    std::vector<std::string> picture;
  };
  // The first entry names Case, which gives the braced list its type; the others follow it.
  for (const auto& [what, paints, erases, picture] : {
           Case{"a layer makes a cell", {{&cage, {3, 1}}}, {}, {"...c", "... "}},
           {"a gate stays below it", {{&gate, {0, 0}}, {&cage, {0, 0}}}, {}, {"... ", "!.. "}},
           {"nothing beside the board", {{&brick, {3, 0}}, {&gate, {3, 0}}, {&brick, {9, 9}}}, {}, {"... ", "... "}},
           {"a large piece", {{&hive, {0, 0}}, {&brick, {1, 1}}, {&hive, {1, 0}}}, {}, {"hh. ", "Hh. "}},
           {"one without room", {{&hive, {2, 0}}, {&hive, {0, 1}}}, {}, {"... ", "... "}},
           {"its main cell erases it", {{&hive, {0, 0}}}, {{&brick, {1, 1}}}, {"hh. ", "Hh. "}},
           {"with the rest", {{&hive, {0, 0}}}, {{&brick, {0, 0}}}, {"__. ", "__. "}},
           {"the cell of a part", {{&hive, {0, 0}}}, {{&cage, {1, 1}}}, {"_ . ", "__. "}},
           {"a block", {{&brick, {0, 0}}, {&brick, {1, 0}}}, {{&brick, {1, 0}}}, {"... ", "#_. "}},
       }) {
    Data::LevelGameData level = ReadLevelText(R"({ "rate": [1], "easyRate": [1], "board": ["... ", "... "] })");
    for (const auto& [brush, cell] : paints) brush->Paint(level, cell);
    for (const auto& [brush, cell] : erases) brush->Erase(level, cell);
    EXPECT_EQ(Picture(level), picture) << what;
    EXPECT_NO_THROW(WriteLevelText(level)) << what;
  }
}

TEST(Brush, TurnsTheFlowOfACellOrAWholeLine) {
  Data::LevelGameData level = ReadLevelText(R"({ "rate": [1], "easyRate": [1], "board": ["...", "..."] })");
  // Two digits for a cell, its flow and its entry, column by column from the bottom. After the
  // first stroke 20 is a bottom cell flowing up, and 11 a top cell flowing down with an entry from
  // above.
  const auto ways = [&level] {
    std::string all;
    for (const DirectionInfo& way : level.directionInfo)
      all += std::to_string(way.directionType) + std::to_string(way.startDirectionType) + ' ';
    return all;
  };
  const Brush up{.kind = Kind::Flow, .way = +DirectionType::UP, .takesLine = true};
  up.Paint(level, {1, 0});
  EXPECT_EQ(ways(), "20 11 20 11 20 11 ") << "the row";
  // A line runs across the way of its brush: up took the row of its cell, left takes the column.
  const Brush left{.kind = Kind::Entry, .way = +DirectionType::LEFT, .takesLine = true};
  left.Paint(level, {2, 0});
  EXPECT_EQ(ways(), "20 11 20 11 23 13 ") << "the column";
  left.Erase(level, {2, 1});
  EXPECT_EQ(ways(), "20 11 20 11 20 10 ");

  // Without takesLine a brush changes one cell, so the erased entry at {2, 1} and the three bottom
  // cells are put back one by one.
  const Brush in{.kind = Kind::Entry, .way = +DirectionType::DOWN},
      down{.kind = Kind::Flow, .way = +DirectionType::DOWN};
  in.Paint(level, {2, 1});
  for (int x = 0; x < 3; ++x) down.Paint(level, {x, 0});
  EXPECT_EQ(ways(), "") << "the plain flow needs no words";
}
