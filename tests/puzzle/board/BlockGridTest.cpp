/*
 * Draws small boards from letters and checks what BlockGrid makes of them: groups and what they
 * hit, the reach of specials and their combinations, hints, falling, refilling and the obstacles'
 * turns. Draw() sets the board's size, then builds directions, layers and blocks cell by cell;
 * Fall() moves everything until it rests, and Seen() turns the result back into letters. Cells
 * count from the bottom left, while the drawings start with the top row. Size and window position
 * decide much of what a call returns, and the size lives in the shared Coordinate::Now(), so a
 * test calls Draw() before it asks for cells.
 */
#include <gtest/gtest.h>

#include <map>

#include "puzzle/board/BlastPattern.h"
#include "puzzle/board/BlockGrid.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/level/LevelData.h"
#include "puzzle/level/Move.h"
#include "puzzle/level/ObstacleRules.h"
#include "puzzle/views/BlockHandler.h"
#include "puzzle/views/LayerHandler.h"
#include "puzzle/views/PuzzleMission.h"
#include "puzzle/views/Views.h"
#include "tests/Assets.h"

using enum BlockBlocker;

namespace {

const std::vector<int> rate = {1, 1, 1, 1, 0, 0};

// A board drawn in letters, top row first: R B Y G are blocks of that colour, r b y g specials (row, bomb, column, pop;
// the pop is red), '#' a brick, '_' an empty cell, ' ' no cell.
class Board : public testing::Test {
 protected:
  // Runs once before the first test of the suite, as the views and drawings are needed by every
  // board that follows.
  static void SetUpTestSuite() {
    RegisterViews();
    OpenDrawings();
  }

  // The first row gives the width, so all rows must be equally long. A letter that is missing from
  // kinds throws and fails the test. The size has to be set before Init(), and the order of moves
  // is worked out last, when directions and layers are in place.
  void Draw(std::vector<std::string> rows) {
    Coordinate::Now().width = static_cast<int>(rows[0].size());
    Coordinate::Now().height = static_cast<int>(rows.size());
    grid.Init();
    grid.currentPositionX = Coordinate::Now().width / 2;
    grid.currentPositionY = Coordinate::Now().height / 2;
    for (const Point cell : grid.Layers().Cells()) {
      const bool isTop = cell.y == Coordinate::Now().height - 1;
      // The top row alone gets a second direction, which sets it apart as the place where new
      // blocks come in. Flow() writes 0 there.
      grid.CreateDirection(cell, {+DirectionType::DOWN, isTop ? +DirectionType::DOWN : 0});
      const char letter =
          rows[static_cast<std::size_t>(Coordinate::Now().height - 1 - cell.y)][static_cast<std::size_t>(cell.x)];
      grid.CreateLayer(cell, {letter == ' ' ? +LayerType::EMPTY : 0, 0, 0}, false);
      if (letter != '_') grid.CreateBlock(&grid.Object(), cell, kinds.at(letter), rate, false, false);
    }
    grid.SetOrderMoveAndSinkerHolePoints();
  }

  Ref<BlockHandler> At(int x, int y) { return grid.Blocks()[{x, y}]; }
  std::size_t Group(int x, int y) { return grid.GetNormalMatchBlock(At(x, y)).size(); }
  // Writes all three layer values, so NONE clears a cell's cover. A sinker hole sits in the third
  // value and needs CreateLayer() directly.
  void Cover(int x, int y, LayerType layer) { grid.CreateLayer({x, y}, {+layer, 0, 0}, false); }
  void Put(int x, int y, const BlockInfo& block) {
    grid.CreateBlock(&grid.Object(), {x, y}, block, rate, false, false);
  }
  // Has no effect on falling blocks until SetOrderMoveAndSinkerHolePoints() has worked out the
  // paths again.
  void Flow(int x, int y, DirectionType way) { grid.CreateDirection({x, y}, {+way, 0}); }

  // Lets everything fall until the board rests, without new blocks.
  void Fall() {
    // Moves are set first, because a board that has not been told to move counts as resting. Each
    // round lasts 60 frames, one second, and may open the way for another. Blocks that went in
    // circles would keep this loop running for ever.
    do {
      grid.SetMoveBlockPoint();
      for (int frame = 0; frame < 60; ++frame) world.Step(1.0 / 60);
    } while (grid.IsMovingBlock());
  }

  // The board as it was drawn; '?' for what has no letter.
  std::vector<std::string> Seen() {
    std::vector<std::string> rows(static_cast<std::size_t>(Coordinate::Now().height),
                                  std::string(static_cast<std::size_t>(Coordinate::Now().width), '_'));
    for (const Point cell : grid.Blocks().Cells()) {
      char& letter =
          rows[static_cast<std::size_t>(Coordinate::Now().height - 1 - cell.y)][static_cast<std::size_t>(cell.x)];
      if (!grid.Layers()[cell]) letter = ' ';
      if (!grid.Blocks()[cell]) continue;
      letter = '?';
      // The whole info is compared, colour included: a bomb drawn as 'b' has colour 0, so a blue
      // bomb shows as '?'.
      for (const auto& [drawn, info] : kinds)
        if (grid.Blocks()[cell]->info == info) letter = drawn;
    }
    return rows;
  }

  // The first number is the type: 1 for colour blocks, 2 for specials, 3 for sinkers, 4 for
  // obstacles. The last one is the colour. 'S' is a small sinker.
  const std::map<char, BlockInfo> kinds = {{'B', {1, 0, 0, +BlockColor::BLUE}},
                                           {'R', {1, 0, 0, +BlockColor::RED}},
                                           {'Y', {1, 0, 0, +BlockColor::YELLOW}},
                                           {'G', {1, 0, 0, +BlockColor::GREEN}},
                                           {'r', {2, +BlockItem::ROW, 0, 0}},
                                           {'b', {2, +BlockItem::BOMB, 0, 0}},
                                           {'y', {2, +BlockItem::COL, 0, 0}},
                                           {'g', {2, +BlockItem::POP, 0, 2}},
                                           {'#', {4, +BRICK, 0, 0}},
                                           {'S', {3, +BlockSinker::SMALLSINKER, 0, 0}},
                                           {' ', {}}};
  // Must stand before grid, whose initializer makes its object in this world.
  World world;
  BlockGrid& grid = world.Make("board").Add<BlockGrid>();
};

using Rows = std::vector<std::string>;

}  // namespace

TEST_F(Board, GroupsHangTogetherBySides) {
  Draw({
      "RRBRR",
      "BRBBR",
      "RBRRR",
  });
  // The cells (0, 2), (1, 2) and (1, 1). The red at (0, 0) touches the last of them at a corner
  // and stays alone.
  EXPECT_EQ(Group(0, 2), 3u);
  EXPECT_EQ(Group(0, 0), 1u) << "not across a corner";
  EXPECT_EQ(Group(4, 0), 6u);

  Put(4, 1, {4, +CHAMELEON, 0, +BlockColor::RED});
  EXPECT_EQ(Group(4, 0), 6u) << "chameleons join";
  Cover(4, 1, LayerType::BUBBLE);
  EXPECT_EQ(Group(4, 0), 6u);
  // The cell at (4, 1) joins the upper and lower reds. Walled off, it leaves the three of the
  // bottom row.
  for (const auto wall : {LayerType::CAGE, LayerType::LOCK, LayerType::DUSTMAN, LayerType::CAGEAROUND}) {
    Cover(4, 1, wall);
    EXPECT_EQ(Group(4, 0), 3u) << "nothing passes layer " << +wall;
  }
  Cover(4, 1, LayerType::NONE);
  // Without column 4 the bottom row keeps the reds at columns 2 and 3.
  grid.currentPositionX = -1;  // the window ends at column 3
  EXPECT_EQ(Group(2, 0), 2u);
}

TEST_F(Board, AGroupHitsWhatStandsBeside) {
  struct Case {
    const char* what;
    BlockInfo block;
    LayerType layer = LayerType::NONE;
    int hits = 0;
  };
  const int red = +BlockColor::RED, blue = +BlockColor::BLUE;
  const Case cases[] = {
      {"a block", {1, 0, 0, blue}, LayerType::NONE, 0},
      {"a special", {2, 1, 0, 0}, LayerType::CAGEAROUND, 0},
      {"a brick", {4, +BRICK, 0, 0}, LayerType::NONE, 1},
      {"a brick in a cage", {4, +BRICK, 0, 0}, LayerType::CAGE, 0},
      {"a brick in a trap", {4, +BRICK, 0, 0}, LayerType::LOCK, 0},
      {"an acorn feels every block", {4, +ACORN, 0, 0}, LayerType::NONE, 2},
      {"a red colour brick", {4, +COLORBRICK, 0, red}, LayerType::NONE, 1},
      {"a blue colour brick", {4, +COLORBRICK, 0, blue}, LayerType::NONE, 0},
      {"blue jam", {4, +JAM, 0, blue}, LayerType::NONE, 0},
      {"a jar of blue jam", {4, +JAM, 1, blue}, LayerType::NONE, 1},
      {"a worn picture", {4, +MARVANE, 0, 0}, LayerType::NONE, 0},
      {"a fresh picture", {4, +MARVANE, 1, 0}, LayerType::NONE, 1},
      {"a hive", {4, +HIVE, 1, 0}, LayerType::NONE, 0},
      {"a caged red block", {1, 0, 0, red}, LayerType::CAGE, 1},
      {"a caged blue block", {1, 0, 0, blue}, LayerType::CAGE, 0},
      {"a blue block in a round cage", {1, 0, 0, blue}, LayerType::CAGEAROUND, 1},
      {"blue water", {5, 0, 0, blue}, LayerType::NONE, 0},
      {"clear water", {5, 0, 0, 0}, LayerType::NONE, 1},
      {"a sinker", {3, 0, 0, 0}, LayerType::NONE, 0},
  };
  // The block under test at (1, 0) touches two of the three reds, (0, 0) and (1, 1). Most things
  // are still hit once, but an acorn is listed for both. A cage asks for the group's colour, a
  // round cage does not.
  for (const Case& c : cases) {
    Draw({
        "RR",
        "RB",
    });
    Put(1, 0, c.block);
    Cover(1, 0, c.layer);
    EXPECT_EQ(grid.GetMatchSide(grid.GetNormalMatchBlock(At(0, 1))).size(), static_cast<std::size_t>(c.hits)) << c.what;
  }

  Draw({
      "RBB",
      "RBB",
  });
  // The piece fills four cells and the group touches two of them, (1, 0) and (1, 1). The answer
  // names its anchor once and not the neighbour parts.
  Put(1, 0, {4, +COLORPOTION, 0, red});
  for (const Point other : {Point{1, 1}, Point{2, 0}, Point{2, 1}})
    Put(other.x, other.y, {4, +COLORPOTIONNEIGHBOR, 0, red});
  EXPECT_EQ(grid.GetMatchSide(grid.GetNormalMatchBlock(At(0, 0))), BlockList{At(1, 0)}) << "a large piece once";
}

TEST_F(Board, SpecialsReachTheirPattern) {
  Draw(Rows(13, "BBBBBBBBB"));
  grid.currentPositionY = 7;  // rows 2 to 12
  Put(4, 5, {2, +BlockItem::BOMB, 0, +BlockColor::BLUE});
  // The window is 9 wide and 11 high, hence 99 for the whole of it and 9 + 11 - 1 = 19 for a
  // cross. BIGCOLROW makes 59, although three rows and three columns cover 27 + 33 - 9 = 51
  // different cells: the 8 around the centre are in the list twice.
  const std::map<BlockItem, std::size_t> sizes = {
      {BlockItem::NONE, 0},        {BlockItem::COL, 11},    {BlockItem::ROW, 9},
      {BlockItem::BOMB, 9},        {BlockItem::COLROW, 19}, {BlockItem::BIGCOLROW, 1 + 2 * 11 + 10 + 2 * 9 + 8},
      {BlockItem::BIGBOMB, 7 * 7}, {BlockItem::POP, 99},    {BlockItem::BIGPOP, 99}};
  for (const auto& [kind, size] : sizes) EXPECT_EQ(grid.GetItemMatchBlock(At(4, 5), kind).size(), size) << +kind;

  // Three of these four drop out of the bomb's nine cells, which leaves 6.
  Put(4, 6, {4, +BROOCH, 3, 0});
  Put(4, 4, {3, 0, 0, 0});
  Cover(3, 5, LayerType::LOCK);
  Cover(5, 5, LayerType::CAGE);
  EXPECT_EQ(grid.GetItemMatchBlock(At(4, 5)).size(), 6u) << "some things no blast moves";

  // Not a mere question: asking for this kind turns the blocks of the bomb's colour inside the
  // window into bombs. That is why the bomb was given a colour, and why the sizes above were
  // checked first.
  const BlockList turned = grid.GetItemMatchBlock(At(4, 5), BlockItem::EXTENDBOMB);
  EXPECT_TRUE(At(0, 12)->info.Is(BlockItem::BOMB));
  EXPECT_EQ(At(0, 12)->info.blockColor, BlockColor::BLUE);
  EXPECT_TRUE(At(0, 0)->info.Is(BlockType::NORMAL)) << "outside the window";
  EXPECT_EQ(grid.GetUseItemMatchBlock(At(0, 3), UseItem::COL).size(), 11u);
  EXPECT_EQ(grid.GetUseItemMatchBlock(At(0, 3), UseItem::DRILL), BlockList{At(0, 3)});
}

TEST_F(Board, SpecialsThatTouchCombine) {
  // Whatever hangs together with the tapped cell counts, and the strongest pair wins: in "rgb" pop
  // and bomb beat the row, in "bby" two bombs beat bomb and column. An ordinary block beside a
  // special adds nothing.
  const std::pair<const char*, BlockItem> cases[] = {
      {"gBB", BlockItem::POP},          {"ggb", BlockItem::BIGPOP},  {"rgb", BlockItem::EXTENDBOMB},
      {"yg_", BlockItem::EXTENDCOLROW}, {"bby", BlockItem::BIGBOMB}, {"br_", BlockItem::BIGCOLROW},
      {"yr_", BlockItem::COLROW},       {"bB_", BlockItem::BOMB},
  };
  for (const auto& [row, kind] : cases) {
    Draw({row});
    EXPECT_EQ(grid.GetItemComposeType(At(0, 0), BlockItem::NONE), kind) << row;
    // Unlike GetItemComposeType(), this changes the board: the tapped cell becomes the combined
    // special. Kinds that need a colour take it from the pop, which is red here.
    grid.GetItemCompose(At(0, 0), true);
    EXPECT_TRUE(At(0, 0)->info.Is(kind)) << row;
    const bool isColorBlast = IsColorBlast(kind) || kind == BlockItem::BIGPOP;
    EXPECT_EQ(At(0, 0)->info.blockColor, isColorBlast ? BlockColor::RED : BlockColor::RANDOM) << row;
  }
  Draw({"br"});
  // The second argument stands in for the tapped special: the bomb is treated as a pop, and a pop
  // with a row gives EXTENDCOLROW. Once the row is caged it no longer joins, so one block remains.
  EXPECT_EQ(grid.GetItemComposeType(At(0, 0), BlockItem::POP), BlockItem::EXTENDCOLROW);
  Cover(1, 0, LayerType::CAGE);
  EXPECT_EQ(grid.GetItemCompose(At(0, 0), true).size(), 1u);
}

TEST_F(Board, HintsAndPreviewsShowWhatATapWouldDo) {
  Draw({
      "RRBYG",
      "BRBrb",
      "YGYGY",
  });
  // Three reds, two blues at (2, 2) and (2, 1), and the two specials side by side. The specials
  // come last.
  const auto hints = grid.GetHintLists();
  ASSERT_EQ(hints.size(), 3u);
  EXPECT_EQ(hints[0].front(), At(0, 2));
  EXPECT_EQ(hints[2], (BlockList{At(3, 1), At(4, 1)}));
  EXPECT_TRUE(grid.CheckValid());

  // No two equal blocks touch, so there is no move, but the cells do lie side by side and a new
  // order could make a group. Below, bricks part every pair of cells, so no order helps.
  Draw({
      "RGR",
      "GRG",
  });
  EXPECT_FALSE(grid.CheckValid());
  EXPECT_FALSE(grid.IsGameOverMap()) << "a shuffle helps";
  Draw({
      "R#R",
      "#R#",
  });
  EXPECT_TRUE(grid.IsGameOverMap());
  Put(1, 1, kinds.at('b'));
  Draw({"R#b"});
  Cover(2, 0, LayerType::CAGE);
  EXPECT_FALSE(grid.IsGameOverMap()) << "a special may still help";
}

TEST_F(Board, BlocksFallToWhereTheyRest) {
  Draw({
      "RBYS",
      "_ __",
      "_ # ",
      "____",
  });
  grid.CreateLayer({3, 0}, {0, 0, +LayerType2::SINKERHOLE}, false);
  // The cage at (0, 1) holds an empty cell, yet R stops above it. B drops through the two missing
  // cells of its column to the bottom. Hole and cage come after Draw(), so the paths are worked
  // out once more.
  Cover(0, 1, LayerType::CAGE);
  grid.SetOrderMoveAndSinkerHolePoints();
  Fall();
  EXPECT_EQ(Seen(), (Rows{
                        "____",
                        "R Y_",
                        "_ # ",
                        "_B_S",
                    }))
      << "above a cage, across a gap, onto a brick, into a hole";
  EXPECT_EQ(grid.GetFinalSinker(), BlockList{At(3, 0)});
}

TEST_F(Board, FlowLeadsRoundCornersAndNeverInCircles) {
  Draw({
      "R__",
      "___",
      "___",
  });
  // R falls to (0, 0), turns right to (1, 0) and stops, because (2, 0) has no direction.
  Flow(0, 0, DirectionType::RIGHT);
  Flow(1, 0, DirectionType::RIGHT);
  Flow(2, 0, DirectionType::NONE);
  grid.SetOrderMoveAndSinkerHolePoints();
  Fall();
  EXPECT_EQ(Seen().back(), "_R_") << "nothing enters a cell without a way on";

  // Now (1, 0), (2, 0), (2, 1) and (1, 1) lead round to (1, 0) again. A path ends before a cell it
  // has already passed, so R has nowhere to go.
  Flow(2, 0, DirectionType::UP);
  Flow(2, 1, DirectionType::LEFT);
  grid.SetOrderMoveAndSinkerHolePoints();
  Fall();
  EXPECT_EQ(Seen(), (Rows{
                        "___",
                        "___",
                        "_R_",
                    }))
      << "it would come back to where it is";
  grid.BlockDestroy({1, 0});
  // B goes down column 0, through (1, 0), (2, 0) and (2, 1), and rests at (1, 1), since the next
  // cell would be (1, 0) again.
  Put(0, 2, kinds.at('B'));
  Fall();
  EXPECT_EQ(Seen(), (Rows{
                        "___",
                        "_B_",
                        "___",
                    }))
      << "once round and no further";
  // R moves on to (2, 1) and stops behind B. The cell it left is free, but B does not move into
  // it.
  Put(1, 0, kinds.at('R'));
  Fall();  // which ends: the two do not follow each other for ever
  EXPECT_EQ(Seen(), (Rows{
                        "___",
                        "_BR",
                        "___",
                    }));
}

TEST_F(Board, ABigSinkerKeepsItsFourCellsRoundACorner) {
  Draw({
      "____",
      "____",
      "____",
      "____",
  });
  // The two lower rows lead right, so the sinker comes down on the left and then has to slide
  // sideways as one piece.
  for (int x = 0; x < 4; ++x)
    for (int y = 0; y < 2; ++y) Flow(x, y, DirectionType::RIGHT);
  Put(0, 2, {3, +BlockSinker::BIGSINKER, 0, 0});
  for (const Point part : {Point{0, 3}, Point{1, 2}, Point{1, 3}})
    Put(part.x, part.y, {3, +BlockSinker::BIGSINKERNEIGHBOR, 0, 0});
  // The hole lies under the right half of the sinker, not under its anchor, which ends at (2, 0).
  // The sinker still counts as arrived, and GetSinkerHole() finds the hole from the anchor.
  grid.CreateLayer({3, 0}, {0, 0, +LayerType2::SINKERHOLE}, false);
  grid.SetOrderMoveAndSinkerHolePoints();
  const Ref<BlockHandler> anchor = At(0, 2);
  Fall();
  EXPECT_EQ(Seen(), (Rows{
                        "____",
                        "____",
                        "__??",
                        "__??",
                    }));
  EXPECT_EQ(At(2, 0), anchor);
  EXPECT_EQ(grid.GetFinalSinker(), BlockList{anchor});
  EXPECT_EQ(grid.GetSinkerHole(anchor), LayerList{grid.Layers()[(Point{3, 0})]});
}

TEST_F(Board, NewBlocksEnterOneBehindTheOther) {
  Draw(Rows(9, "_RRRRRRRR"));
  Data::LevelData level;
  level.rate = rate;
  level.spawnInfo = {{.blockType = 4, .detailType = +APPLE, .max = 3, .spawnCount = 2, .interval = 2, .cols = {0}}};
  // The caller keeps the countdowns between refills, so the same vector has to be passed every
  // time. The first filling comes too early for an apple.
  std::vector<int> countdowns = {2};
  grid.SetRemainMoveBlockPoint(&grid.Object(), rate, countdowns, level, {});
  // Height of a new block above the bottom cell before it moves. The top row is 8, so the first
  // one waits at 9 and the next at 10, with a small delay.
  const auto start = [&](int y) { return At(0, y)->Object().Position().y - Coordinate::PuzzleToWorld(Point{0, 0}).y; };
  EXPECT_FLOAT_EQ(start(0), 9) << "right beside its entry";
  EXPECT_FLOAT_EQ(start(1), 10);
  EXPECT_FLOAT_EQ(At(0, 1)->moveDelay, 0.01f);
  EXPECT_NEAR(At(0, 0)->Object().Position().z, -0.0068f, 1e-6f);
  EXPECT_TRUE(grid.IsMovingBlock());
  EXPECT_EQ(grid.GetBlockTypeCount({4, +APPLE, 0, 0}), 0);
  Fall();
  EXPECT_FALSE(grid.IsMovingBlock());

  // Clears the lowest cells of column 0 and lets the rest fall, so that the gap is at the top when
  // new blocks come. Returns the number of apples on the board.
  const auto refill = [&](int cleared) {
    for (int y = 0; y < cleared; ++y) grid.BlockDestroy({0, y});
    Fall();
    grid.SetRemainMoveBlockPoint(&grid.Object(), rate, countdowns, level, {});
    Fall();
    return grid.GetBlockTypeCount({4, +APPLE, 0, 0});
  };
  EXPECT_EQ(refill(4), 2) << "the countdown has run out";
  // Nothing was cleared, so nothing can come in and the two apples stay two.
  EXPECT_EQ(refill(0), 2);
  EXPECT_LE(refill(9), 3) << "never more than the most";
}

TEST_F(Board, NewBlocksEnterALargeBoardFromOutside) {
  Draw(Rows(20, "_"));
  std::vector<int> countdowns;
  // The window covers only part of the 20 rows. The block meant for the bottom must start above
  // the top row, at 20, and not at the window's edge.
  grid.SetRemainMoveBlockPoint(&grid.Object(), rate, countdowns, {}, {});
  EXPECT_FLOAT_EQ(At(0, 0)->Object().Position().y, Coordinate::PuzzleToWorld(Point{0, 20}).y);
}

TEST_F(Board, ObstaclesTakeTheirTurn) {
  Draw({
      "RBY",
      "GRB",
  });
  Cover(0, 0, LayerType::LOCK);
  Cover(1, 0, LayerType::UNLOCK);
  // Both traps change over in one turn: the locked one opens and the open one locks.
  EXPECT_EQ(grid.ChangeTrapLayer().size(), 2u);
  EXPECT_EQ(grid.Layers()[(Point{0, 0})]->info.layerType, LayerType::UNLOCK);
  EXPECT_EQ(grid.Layers()[(Point{1, 0})]->info.layerType, LayerType::LOCK);

  Cover(2, 1, LayerType::DUSTMAN);
  // Of the six cells its own and the two with traps are out. Dust moves rather than spreads, so
  // one dust layer is left afterwards.
  EXPECT_EQ(grid.GetValidDustManPoints(), (PointList{{0, 1}, {1, 1}, {2, 0}}));
  EXPECT_EQ(grid.ChangeDustLayer().size() % 2, 0u);
  EXPECT_EQ(grid.GetDustLayers().size(), 1u);

  Put(0, 1, {4, +STRAWBERRYCLOSE, 0, 0});
  // Marks the strawberry as not yet taking part. SetInitAction() lifts the mark for the next turn,
  // and only then does it open.
  At(0, 1)->action = BlockAction::NONACTION;
  EXPECT_TRUE(grid.ChangeMirror().empty()) << "it has only just come";
  grid.SetInitAction();
  EXPECT_EQ(grid.ChangeMirror(), BlockList{At(0, 1)});
  EXPECT_TRUE(At(0, 1)->info.Is(STRAWBERRYOPEN));

  // The cloud has two neighbours, (0, 1) above and (1, 0) to the right. The direction is told from
  // the neighbour's side, so it points left to the cloud.
  Put(0, 0, {4, +CLOUD, 0, 0});
  EXPECT_EQ(grid.GetCloudNeighbor(), (PointList{{1, 0}})) << "strawberries stay";
  EXPECT_EQ(grid.GetCloudDirection({1, 0}), DirectionType::LEFT);
}

TEST_F(Board, ANewLevelLeavesNothingOfTheOld) {
  Draw(Rows(9, "RRRRRRRRR"));
  // Clearing the old board by its array alone would miss this view. Init() has to find the
  // handlers below the grid's object, or more than two would remain.
  grid.Blocks()[{0, 0}] = nullptr;  // somebody took the view off without destroying it
  Draw({"RB"});
  EXPECT_EQ(grid.Object().GetBelow<BlockHandler>().size(), 2u);
  EXPECT_EQ(grid.Object().GetBelow<LayerHandler>().size(), 2u);
}
