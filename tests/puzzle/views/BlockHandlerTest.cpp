/*
 * Runs single blocks and layers in a small world, stepped frame by frame, and checks how they
 * fall, choose colours, show their views and pass on presses. The fixture loads the drawings and
 * registers the views once, then gives each test its own board. Make hangs a block under that
 * board, places it and hands it its data. Whatever takes time moves only when the test steps the
 * world.
 */
#include "puzzle/views/BlockHandler.h"

#include <gtest/gtest.h>

#include <map>

#include "engine/draw/Image.h"
#include "engine/ui/Templates.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/views/ColorSlots.h"
#include "puzzle/views/CupsHandler.h"
#include "puzzle/views/LayerHandler.h"
#include "puzzle/views/Views.h"
#include "puzzle/views/Widget.h"
#include "tests/Assets.h"

namespace {

using enum BlockBlocker;

// Remembers the last block that was pressed, so a test can tell whether a press came through.
class Board : public Component, public BlockTouchListener {
 public:
  void TouchDownBlock(Ref<BlockHandler> block) override { pressed = block; }
  Ref<BlockHandler> pressed;
};

class BlockHandlerTest : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    OpenDrawings();
    RegisterViews();
  }
  BlockHandlerTest() { board = &world.Make("board").Add<Board>(); }

  // The default cell lies in row 8, one above the row where the falls in these tests begin. Equal
  // weights make each colour possible unless a test says otherwise.
  Ref<BlockHandler> Make(const BlockInfo& info, Point cell = {4, 8}, std::vector<int> rate = {1, 1, 1, 1, 1, 1}) {
    const auto block = Widget::Create<BlockHandler>();
    block->Object().SetParent(&board->Object(), SceneObject::Keep::Local);
    block->Object().SetPosition(Coordinate::PuzzleToWorld(cell));
    block->SetData(&board->Object(), cell, info, rate, false);
    return block;
  }
  Ref<BlockHandler> MakeObstacle(BlockBlocker kind, int life) { return Make({+BlockType::BLOCKER, +kind, life, 0}); }

  World world;
  Ref<Board> board;
};

const BlockInfo plain{+BlockType::NORMAL, 0, 0, 1};

// One move for each row, both ends included: from 7 to 2 gives six moves in column 4. If the start
// is lower than the end, the list is empty.
std::vector<Move> Down(int from, int to) {
  std::vector<Move> moves;
  for (int row = from; row >= to; --row) moves.push_back({{4, row}, DirectionType::DOWN});
  return moves;
}

TEST_F(BlockHandlerTest, AFallTakesTheSameTimeAtEveryFrameRate) {
  std::map<int, float> ends;
  for (const int rate : {30, 60, 90, 120, 144}) {
    const auto block = Make(plain);
    float time = 0;
    bool hasLanded = false;
    BlockHandler::CoStartMove(board, block, Down(7, 2), 0, [&] { hasLanded = true; });
    float lowest = block->Object().Position().y;
    // The limit of 3 seconds ends the loop if the block never lands, and the checks after it then
    // fail instead of hanging.
    while (!hasLanded && time < 3) {
      world.Step(1.0 / rate);
      time += 1.0f / static_cast<float>(rate);
      EXPECT_LE(block->Object().Position().y, lowest);  // never back up
      lowest = block->Object().Position().y;
    }
    EXPECT_EQ(block->Object().Position().XY(), Coordinate::PuzzleToWorld({4, 2}).XY());
    EXPECT_EQ(block->moveType, MoveDirectionType::NONE);
    ends[rate] = time;
  }
  // A landing shows only at the end of a frame, so the times may differ by one frame of the
  // slowest rate, 1/30 of a second.
  for (const auto& [rate, end] : ends) EXPECT_NEAR(end, ends[60], 1.0 / 30) << rate;
}

TEST_F(BlockHandlerTest, ANewBlockWaitsForItsTurn) {
  const auto block = Make(plain);
  block->moveDelay = 0.09f;
  BlockHandler::CoStartMove(board, block, Down(7, 6), 0, {});
  // Five frames are 0.083 seconds, just short of the delay of 0.09, so the block has not moved but
  // already counts as falling. The 30 frames that follow leave ample time for the delay and two
  // rows.
  for (int frame = 0; frame < 5; ++frame) world.Step(1.0 / 60);
  EXPECT_EQ(block->Object().Position().XY(), Coordinate::PuzzleToWorld({4, 8}).XY());
  EXPECT_EQ(block->moveType, MoveDirectionType::DOWN);
  for (int frame = 0; frame < 30; ++frame) world.Step(1.0 / 60);
  EXPECT_EQ(block->moveType, MoveDirectionType::NONE);
  EXPECT_EQ(block->moveDelay, 0);
}

TEST_F(BlockHandlerTest, WhoWaitsForAFallHearsOfItsEndInAnyCase) {
  const auto block = Make(plain);
  int calls = 0;
  // A fall without moves does not call back. The one call counted at the end comes from the second
  // fall, whose block is destroyed on the way; whoever waits for it would otherwise wait forever.
  BlockHandler::CoStartMove(board, block, {}, 0, [&] { ++calls; });
  EXPECT_EQ(calls, 0);
  BlockHandler::CoStartMove(board, block, Down(7, 0), 0, [&] { ++calls; });
  world.Step(1.0 / 60);
  block->Destroy();
  world.Destroy(block->Object());
  world.Step(1.0 / 60);
  EXPECT_EQ(calls, 1);
}

TEST_F(BlockHandlerTest, ColorsComeFromTheWeights) {
  // Colour 0 asks for a draw by weight. Only the second weight is above 0, so the result is
  // certain to be red.
  const auto red = Make({+BlockType::NORMAL, 0, 0, 0}, {0, 0}, {0, 5, 0, 0, 0, 0});
  EXPECT_EQ(red->info.blockColor, BlockColor::RED);
  red->SetRandomColor(true);  // no other colour has a weight
  EXPECT_EQ(red->info.blockColor, BlockColor::RED);
  EXPECT_EQ(red->GetColorPotColor(), +BlockColor::BLUE);
  const auto chameleon = MakeObstacle(CHAMELEON, 0);
  // A draw that could repeat the old colour might pass once by luck, but hardly twenty times.
  for (int turn = 0; turn < 20; ++turn) {
    const int before = chameleon->info.blockColor;
    chameleon->DoDataExchange();
    EXPECT_NE(chameleon->info.blockColor, before);
  }
}

TEST_F(BlockHandlerTest, SpecialKindsShowAViewOfTheirOwn) {
  const auto brick = MakeObstacle(BRICK, 1);
  EXPECT_TRUE(brick->Child<BlockChild>());
  brick->info.blockLife = 0;
  // Changing the life alone does not touch the view; the exchange compares the two and takes the
  // brick's child away at 0.
  brick->DoDataExchange();
  EXPECT_FALSE(brick->Child<BlockChild>());

  const auto tree = MakeObstacle(ACORN, 2)->Child<AcornHandler>();
  // With a life of 2 the second acorn is the last one left, and the third is hidden.
  EXPECT_EQ(tree->GetLast()->name, "Acorn2");
  EXPECT_FALSE(tree->Object().Find("Tree/Cups/Acorn3")->IsActive());
}

TEST_F(BlockHandlerTest, ABroochTakesEachOfItsColorsOnce) {
  const auto brooch = MakeObstacle(BROOCH, 3);
  EXPECT_FALSE(brooch->SetBroochColor(BlockColor::PINK));
  // The question comes before each colour, so the brooch must not count as finished until the
  // fourth is in. A colour that was already taken is refused.
  for (const auto color : {BlockColor::RED, BlockColor::YELLOW, BlockColor::GREEN, BlockColor::BLUE}) {
    EXPECT_FALSE(brooch->IsDestroyBrooch());
    EXPECT_TRUE(brooch->SetBroochColor(color));
    EXPECT_FALSE(brooch->SetBroochColor(color));
  }
  EXPECT_TRUE(brooch->IsDestroyBrooch());

  const auto house = MakeObstacle(MUSHROOM, 4)->Child<MushroomHandler>();
  // Five draws are each accepted, so a draw picks only among colours still missing. Once the house
  // is full there is none left and red is the answer.
  for (int bottle = 0; bottle < 5; ++bottle) EXPECT_TRUE(house->SetColor(house->GetRandomColor()));
  EXPECT_TRUE(house->IsFullColor());
  EXPECT_EQ(house->GetRandomColor(), BlockColor::RED);
}

TEST_F(BlockHandlerTest, APressReachesTheBoardUnlessTheBlockIsGoing) {
  const auto block = Make(plain);
  block->OnPointerDown({});
  EXPECT_EQ(board->pressed, block);
  board->pressed = {};
  // A block that is being destroyed must swallow the press, or the board would act on something
  // about to vanish.
  block->status = BlockStatus::DESTROY;
  block->OnPointerDown({});
  EXPECT_FALSE(board->pressed);
}

TEST_F(BlockHandlerTest, ABubbleLandsOnItsLayer) {
  const auto layer = Widget::Create<LayerHandler>();
  layer->SetData({}, false);
  layer->PlayBath({1, 1, 0}, 0.3f);
  EXPECT_EQ(layer->layerAction, LayerAction::BUBBLE);
  // Twenty frames are 0.33 seconds, just past the flight of 0.3. Only on landing does the layer
  // become a bubble and its action end.
  for (int frame = 0; frame < 20; ++frame) world.Step(1.0 / 60);
  EXPECT_EQ(layer->layerAction, LayerAction::NONE);
  EXPECT_EQ(layer->info.layerType, LayerType::BUBBLE);
  // The flying bubble outlives the landing for a while, so its object is looked for only after 70
  // more frames, a little over a second.
  for (int frame = 0; frame < 70; ++frame) world.Step(1.0 / 60);
  EXPECT_FALSE(world.Find("MoveBubble"));
}

}  // namespace
