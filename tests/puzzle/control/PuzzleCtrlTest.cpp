/*
 * Plays small drawn boards through the controller and checks one rule of the puzzle with each. A
 * test begins a board, taps cells and lets it settle or run for some seconds, then reads goals,
 * layers, the drawn picture or the list of heard events. Begin empties that list, so counts belong
 * to the latest board, and several boards can follow each other in one test. Coordinates count
 * from the lower left, while boards are drawn from the top row down.
 */
#include "puzzle/control/PuzzleCtrl.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include <cstring>

#include "engine/controls/Input.h"
#include "engine/core/Guard.h"
#include "puzzle/control/TapRating.h"
#include "puzzle/views/LayerHandler.h"
#include "tests/puzzle/control/PlayedLevel.h"

using testing::Contains;
using testing::Not;

namespace {

// Small boards that show one rule each. New blocks are BLUE where `blue` says so.
class PuzzleCtrlTest : public testing::Test, public PlayedLevel {
 protected:
  // The engine counts failures that it catches instead of passing them on, so a test could succeed
  // in spite of one. Comparing the count brings them to light.
  void TearDown() override { EXPECT_EQ(engine::CaughtCount(), caught_) << "something failed on the way"; }

  int LayerAt(int x, int y) const { return ctrl->grid->Layers()[{x, y}]->info.layerType; }
  int Left(std::size_t goal = 0) const { return ctrl->Goals().list.at(goal).left; }
  int CountOf(const BlockInfo& kind) const { return static_cast<int>(ctrl->GetBlockTypePoints(kind).size()); }
  // Works on the picture, so a special counts whatever layer lies on it, and obstacles, drawn as
  // #, do not.
  int CountSpecials() const {
    const std::string picture = Picture();
    return static_cast<int>(std::ranges::count_if(picture, [](char c) { return std::strchr("|-*@+", c); }));
  }

  // Ends in a comma so that more members can follow. As it holds both rates, Begin adds neither of
  // its own.
  static constexpr const char* blue = R"("rate": [1, 0, 0, 0, 0, 0], "easyRate": [1, 0, 0, 0, 0, 0], )";

 private:
  // Taken when the fixture is built, because the count runs on from test to test.
  const int caught_ = engine::CaughtCount();
};

// ---- groups and specials ----

TEST_F(PuzzleCtrlTest, AGroupLeavesTheSpecialOfItsSize) {
  // The group is red and new blocks are blue, so a B in the tapped column means that it popped and
  // left no special. Five reds tapped at column 1 may end as B|BBB or B-BBB, since either line
  // will do.
  for (const auto& [size, specials] :
       {std::pair{2, "B"}, {4, "B"}, {5, "|-"}, {6, "|-"}, {7, "*"}, {8, "*"}, {9, "@"}}) {
    Begin(blue + fmt::format(R"("board": ["{}"])", std::string(static_cast<std::size_t>(size), 'R')));
    Tap(1, 0);
    Settle();
    EXPECT_THAT(std::string(specials), Contains(Picture()[1])) << size;
    // Nine moves are the default, and one tap takes one.
    EXPECT_EQ(Count("moves 8"), 1);
  }
}

TEST_F(PuzzleCtrlTest, WhatCannotPopSpendsNothing) {
  // The lone R at the top has a caged red below it, and the two caged reds touch each other.
  // Neither makes a group, so both taps must leave the moves alone.
  Begin(R"("legend": { "c": { "kind": "RED", "layer": "CAGE" } }, "board": ["RBB", "cYB", "cBY"])");
  const std::string before = Picture();
  Tap(0, 2), Settle();
  Tap(0, 0), Settle();
  EXPECT_EQ(Picture(), before);
  EXPECT_EQ(ctrl->totalTouchCount, 0);
}

// ---- hits ----

TEST_F(PuzzleCtrlTest, ObstaclesTakeTheirHits) {
  // Life counts the hits that an obstacle takes before the last one, so a BRICK with life 2 needs
  // three taps. The closed strawberry needs one to open and one more to be collected. The large
  // pieces fill two by two cells.
  const struct {
    std::string kind, goal;
    int life, taps;  // 0: never
    bool isLarge = false;
  } cases[] = {
      {"BRICK", "BRICK", 0, 1},
      {"BRICK", "BRICK", 2, 3},
      {"RAFFLESIA", "RAFFLESIA", 1, 2},
      {"FLYTRAP", "FLYTRAP", 1, 2},
      {"CRYSTAL", "CRYSTAL", 1, 2},
      {"HONEYJAR", "HONEYJAR", 1, 2},
      {"JAM", "JAM", 1, 2},
      {"STRAWBERRYOPEN", "STRAWBERRYOPEN", 0, 1},
      {"STRAWBERRYCLOSE", "STRAWBERRYOPEN", 0, 2},
      {"METALBRICK", "METALBRICK", 0, 0},
      {"BALLOON", "BALLOON", 0, 1},
      {"BUTTERFLY", "BUTTERFLY", 0, 1},
      {"BATH", "BATH", 0, 1},
      {"TEDDYBEAR", "TEDDYBEAR", 0, 1},
      {"ACORN", "ACORN", 3, 1, true},
      {"COLORPOTION", "COLORPOTION", 1, 1, true},
  };
  // New blocks are blue, so the cell in the corner belongs to a group again after each tap.
  for (const auto& [kind, goal, life, taps, isLarge] : cases) {
    Begin(blue +
          fmt::format(R"("goals": {{ "{}": 1 }}, "legend": {{ "#": {{ "kind": "{}", "life": {}, "color": "BLUE" }} }},
                                "board": [{}])",
                      goal, kind, life, isLarge ? R"("BB##", "BB##")" : R"("BB#")"));
    int tapped = 0;
    while (Left() > 0 && tapped < 5) ++tapped, Tap(0, 0), Settle();
    // A goal still open after five taps counts as 0, the table's sign for never.
    EXPECT_EQ(Left() > 0 ? 0 : tapped, taps) << kind << " with life " << life;
  }
}

// A board of obstacles that anything but a pop destroys, so that the goal counts what a blast reaches.
TEST_F(PuzzleCtrlTest, SpecialsCombineIntoTheirBlasts) {
  // The numbers leave out the specials themselves. ROW with COL covers 9 + 9 - 1 = 17 cells, less
  // two is 15. Two bombs cover 7 x 7 = 49, less two is 47. BOMB with ROW covers three rows and
  // three columns, 27 + 27 - 9 = 45, less two is 43.
  const struct {
    const char *left, *right;  // beside each other in the middle of 9 x 9 cells
    int destroyed;
  } cases[] = {
      {"ROW", "", 8}, {"COL", "", 8}, {"BOMB", "", 8}, {"ROW", "COL", 15}, {"BOMB", "BOMB", 47}, {"BOMB", "ROW", 43},
  };
  for (const auto& [left, right, destroyed] : cases) {
    // Without a partner the cell beside it is one more obstacle, and counts like the others. That
    // text does not pass through a format of its own, hence its single braces.
    const std::string partner =
        *right ? fmt::format(R"(, "2": {{ "kind": "{}" }})", right) : R"(, "2": { "kind": "METALBRICK" })";
    const std::string row = R"("#########", )";
    // The goal of 999 is out of reach on 81 cells, so the level cannot end before the blast is
    // counted.
    Begin(blue + fmt::format(R"("goals": {{ "METALBRICK": 999 }},
                                "legend": {{ "#": {{ "kind": "METALBRICK" }}, "1": {{ "kind": "{}" }}{} }},
                                "board": [{}{}{}{}"####12###", {}{}{}"#########"])",
                             left, partner, row, row, row, row, row, row, row));
    Tap(4, 4);
    Settle();
    EXPECT_EQ(999 - Left(), destroyed) << left << " + " << right;
    EXPECT_EQ(CountSpecials(), 0) << Picture();
    EXPECT_EQ(Count("moves 8"), 1);
  }
}

// The board holds five red blocks, no two of them touching, and only blue ones come after. The
// goal of five can thus be met only if the pinwheel reaches every one, whatever lies beside it.
TEST_F(PuzzleCtrlTest, APinwheelTakesItsColourAndTurnsItIntoSpecials) {
  for (const char* partner : {"", "BOMB", "ROW", "POP"}) {
    const std::string second = *partner ? partner : "BRICK";
    Begin(blue + fmt::format(R"("goals": {{ "RED": 5 }},
                                "legend": {{ "@": {{ "kind": "POP", "color": "RED" }}, "2": {{ "kind": "{}", "color": "RED" }} }},
                                "board": ["RYGYR", "YG@2Y", "GYRGY", "RYGYR"])",
                             second));
    Tap(2, 2);
    Settle();
    EXPECT_TRUE(ctrl->Goals().list[0].IsMet()) << partner << '\n' << Picture();
  }
}

TEST_F(PuzzleCtrlTest, ABroochTakesAGemFromAPinwheelToo) {
  // The second of the two reds lies next to the brooch, which is to get its gem though no group
  // was tapped. It then refuses red as one it has, but still takes blue.
  Begin(R"("legend": { "@": { "kind": "POP", "color": "RED" }, "o": { "kind": "BROOCH", "life": 3 } },
           "board": ["@YRRo"])");
  Tap(0, 0), Settle();
  EXPECT_FALSE(At(4, 0)->SetBroochColor(BlockColor::RED)) << "it has that one";
  EXPECT_TRUE(At(4, 0)->SetBroochColor(BlockColor::BLUE));
}

TEST_F(PuzzleCtrlTest, BubblesComeWhereBlocksComeAndNeverLowerTheGoal) {
  // The two reds in column 1 are popped beside the bath. Their cells are empty for a moment, yet a
  // bubble may settle at (1, 1), because a block will come there. Under the brick at (4, 2) none
  // will.
  Begin(blue +
        std::string(R"("goals": { "BUBBLE": 25 }, "legend": { "b": { "kind": "BATH" }, "#": { "kind": "BRICK" } },
                              "board": ["YGYG#", "YRbYG", "GRYGY"])"));
  ctrl->grid->BlockDestroy({4, 1});  // under the brick, where nothing comes any more
  Tap(1, 0), Play(1);
  // The bath spreads bubbles, and none of them may be counted as one removed.
  EXPECT_EQ(Left(), 25);
  EXPECT_EQ(LayerAt(1, 1), +LayerType::BUBBLE);
  EXPECT_FALSE(ctrl->grid->IsValidMoveBubble({4, 1}));
  EXPECT_TRUE(ctrl->grid->IsValidMoveBubble({0, 2}));
}

TEST_F(PuzzleCtrlTest, WhatComesOutOfACageDoesNotGoOff) {
  // The pinwheel and the bomb turn what is red into bombs. The caged chameleon is red too, but may
  // only lose its cage: a bomb at column 6 would reach the bricks at 5 and 7, so both must still
  // be there.
  Begin(R"("legend": { "@": { "kind": "POP", "color": "RED" }, "*": { "kind": "BOMB" }, "#": { "kind": "BRICK" },
                       "c": { "kind": "CHAMELEON", "color": "RED", "layer": "CAGE" } },
           "board": ["@*YGY#c#"])");
  Tap(0, 0), Settle();
  EXPECT_EQ(LayerAt(6, 0), +LayerType::NONE);
  EXPECT_EQ(CountOf({+BlockType::BLOCKER, +BlockBlocker::BRICK, 0, 0}), 2) << Picture();
}

TEST_F(PuzzleCtrlTest, ACagedPartnerStaysInItsPlace) {
  // The bomb is tapped with a caged ROW beside it. Bricks with a life of 2 outlast a single hit
  // and keep the cells around from emptying.
  Begin(blue + std::string(R"("legend": { "1": { "kind": "BOMB" }, "2": { "kind": "ROW", "layer": "CAGEAROUND" },
                                          "#": { "kind": "BRICK", "life": 2 } },
                              "board": ["###", "12#", "###"])"));
  const Ref<BlockHandler> caged = At(1, 1);
  const Vec3 home = caged->Object().Position();
  Tap(0, 1);
  Play(0.5f);
  Settle();
  // A Ref turns false once its block is gone, so the place is compared only if the block is still
  // there.
  if (caged) EXPECT_EQ(caged->Object().Position(), home);
  EXPECT_EQ(LayerAt(1, 1), +LayerType::NONE);
}

// ---- the obstacles' turn ----

TEST_F(PuzzleCtrlTest, ACloudGrowsUnlessOneWasHit) {
  const std::string clouds = R"("goals": { "CLOUD": 2 }, "legend": { "#": { "kind": "CLOUD" } }, )";
  // The pair in the top row touches no cloud, so one grows and the goal rises from 2 to 3.
  Begin(blue + clouds + R"("board": ["BBY", "GYG", "G##"])");
  Tap(0, 2), Settle();
  EXPECT_EQ(Left(), 3);
  EXPECT_EQ(CountOf(BlockInfo(+BlockType::BLOCKER, +BlockBlocker::CLOUD, 0, 0)), 3);
  // Here the pair touches a cloud, which goes, and nothing grows in that turn: 2 - 1 = 1.
  Begin(blue + clouds + R"("board": ["BB##"])");
  Tap(0, 0), Settle();
  EXPECT_EQ(Left(), 1);
}

TEST_F(PuzzleCtrlTest, ObstaclesMoveOnceATurnButNotForABooster) {
  Begin(blue + std::string(R"("legend": { "t": { "layer": "LOCK" }, "s": { "kind": "STRAWBERRYCLOSE" },
                                          "d": { "layer": "DUSTMAN" }, "c": { "kind": "CHAMELEON", "color": "RED" } },
                              "rate": [1, 1, 0, 0, 0, 0], "board": ["BB__", "tsdc", "...."])"));
  // Looks the cell up anew at each call, so it also holds when another block has come to stand
  // there.
  const auto isOpen = [this] { return At(1, 1)->info.Is(BlockBlocker::STRAWBERRYOPEN); };
  // The drill uses up the first tap, and the strawberry must stay closed. The second tap is a real
  // turn, in which it opens, the lock changes and the dustman moves on.
  ctrl->UseItemDrill();
  Tap(0, 2), Settle();
  EXPECT_FALSE(isOpen());
  Tap(0, 2), Settle();
  EXPECT_TRUE(isOpen());
  EXPECT_EQ(LayerAt(0, 1), +LayerType::UNLOCK);
  // There is still one dustman, but no longer in his old cell.
  EXPECT_EQ(ctrl->GetLayerTypePoints({+LayerType::DUSTMAN, 0, 0}).size(), 1u);
  EXPECT_NE(LayerAt(2, 1), +LayerType::DUSTMAN);
}

TEST_F(PuzzleCtrlTest, WaterRisesByARowForEachPotion) {
  Begin(blue + std::string(R"("goals": { "WATER": 9 }, "legend": { "w": { "kind": "WATER" } },
                              "board": ["BBw", "...", "..."], "flow": ["DDD", "vvv", "UUU"])"));
  // Row 0 flows up at first and the two above it down. One potion turns row 1 as well and leaves
  // row 2 as it was.
  const auto wayOf = [this](int row) { return ctrl->grid->Directions()[{1, row}].directionType; };
  EXPECT_EQ(wayOf(1), +DirectionType::DOWN);
  Tap(0, 2), Settle();
  EXPECT_EQ(Left(), 8);
  EXPECT_EQ(wayOf(1), +DirectionType::UP);
  EXPECT_EQ(wayOf(2), +DirectionType::DOWN);
}

// ---- the end ----

TEST_F(PuzzleCtrlTest, AWonLevelIsNeverAlsoLost) {
  // Everything ends with this tap: the goal is met, the only move is spent and no group is left.
  // Only the win may be heard.
  Begin(R"("touchLimit": 1, "goals": { "RED": 2 }, "legend": { "#": { "kind": "BRICK", "life": 2 } },
           "flow": ["vvv", "vvv"], "board": ["RR#", "###"])");
  Tap(0, 1);
  Settle();
  // Leaves time for a failure that would come late.
  Play(20);
  EXPECT_EQ(Count("clear"), 1);
  EXPECT_THAT(heard, Not(Contains(testing::StartsWith("fail"))));
}

TEST_F(PuzzleCtrlTest, ABoardWithoutAMoveIsShuffledOrLostOnce) {
  // Two plain blocks that touch can be given one colour, whatever the weights say.
  Begin(R"("legend": { "#": { "kind": "BRICK", "life": 2 } }, "board": ["RB#R"])");
  EXPECT_TRUE(ctrl->grid->CheckValid());
  // Here nothing touches.
  Begin(R"("legend": { "#": { "kind": "BRICK", "life": 2 } }, "board": ["R#B"])");
  // The numbers after "fail" are GameOver values: 2 is heard when no move is left on the board, 0
  // when the moves are used up. Ten seconds are enough for a second report to show.
  Play(10);
  EXPECT_EQ(Count("fail 2"), 1);
  EXPECT_FALSE(ctrl->IsTouchBlocker());
  // A turn leads there.
  Begin(R"("legend": { "#": { "kind": "BRICK", "life": 2 } }, "flow": ["vvv"], "board": ["RR#"])");
  // The list was emptied by Begin, so the failure of the board before does not count here.
  EXPECT_EQ(Count("fail 2"), 0);
  Tap(0, 0);
  Play(10);
  EXPECT_EQ(Count("fail 2"), 1);
  // So does the last one: more moves would help nobody.
  Begin(R"("touchLimit": 1, "legend": { "#": { "kind": "BRICK", "life": 2 } }, "flow": ["vvv"], "board": ["RR#"])");
  Tap(0, 0);
  Play(10);
  EXPECT_EQ(Count("fail 2"), 1);
  EXPECT_EQ(Count("fail 0"), 0);
}

TEST_F(PuzzleCtrlTest, TheLastMoveEndsTheLevelAndAContinueGoesOn) {
  Begin(blue + std::string(R"("touchLimit": 1, "board": ["BBYGY", "YGYGY"])"));
  Tap(0, 1);
  // For two seconds the pair at the right is tapped while the last move plays out. The moves must
  // stop at 0 and not go below it.
  for (int i = 0; i < 20; ++i) {
    Play(0.1f);
    Tap(4, 0);  // there is a group, but no move for it
  }
  EXPECT_EQ(ctrl->touchLimit, 0);
  Play(10);
  EXPECT_EQ(Count("fail 0"), 1);
  EXPECT_FALSE(ctrl->IsTouchBlocker());

  // IsOver reads this list. With the old "fail 0" in it, Settle would return after its first
  // frame.
  heard.clear();
  // The reward has to be set before the continue that places it. Five moves and three specials are
  // what the checks below look for.
  ctrl->SetRetryReward(3);
  ctrl->AddMove(1, 5);
  ctrl->CoChangeContinueBlock();
  EXPECT_TRUE(ctrl->IsTouchBlocker());
  Settle();
  EXPECT_EQ(ctrl->touchLimit, 5);
  EXPECT_EQ(CountSpecials(), 3) << Picture();
}

TEST_F(PuzzleCtrlTest, ARestartLeavesNothingOfTheAttemptBefore) {
  Begin(R"("touchLimit": 1, "board": ["BB", "YG"])");
  // The level is loaded again from within the failure event, while the old attempt is still being
  // ended. Whatever that attempt does afterwards must not touch the new one.
  PuzzleCtrlEventHandler::Current().onPuzzleFail.Add(
      ctrl, std::function([this](GameOver) {
        level.touchLimit = 7;
        ctrl->LoadLevel({.level = level, .onStanding = [this] { ctrl->SetCloseReadyRibbon(); }});
      }));
  Tap(0, 1);
  Play(10);
  // The list is not emptied by this restart, so a second failure of the old attempt would show.
  EXPECT_EQ(Count("fail 0"), 1);
  EXPECT_EQ(ctrl->touchLimit, 7);
  EXPECT_EQ(Picture(), "BB\nYG\n");
  EXPECT_FALSE(ctrl->IsTouchBlocker());
}

// ---- the bonus ----

TEST_F(PuzzleCtrlTest, MovesThatAreLeftArePaidOut) {
  for (const bool skips : {false, true}) {
    Begin(R"("stage": 5, "touchLimit": 4, "goals": { "RED": 2 }, "starCondition": [100, 200, 300],
             "board": ["RRBYG", "BYGBY", "YGBYG"])");
    Tap(0, 2);
    while (Count("won") == 0) Play(0.1f);
    // One of four moves went into the win. "won" is heard before the bonus spends the other three.
    EXPECT_EQ(ctrl->touchLimit, 3);
    while (!ctrl->IsSkippable()) Play(0.1f);
    // A tap anywhere skips the rest, once that is offered.
    if (skips) engine::Input::Current().Tap({});
    Settle();
    Play(10);
    EXPECT_EQ(Count("clear"), 1);
    // The tap brings 20 and each move left 2200, together 6620. Skipping pays just that, while a
    // bonus that plays to its end may add to it.
    EXPECT_GE(score.score, 20 + 3 * 2200);
    if (skips) EXPECT_EQ(score.score, 20 + 3 * 2200);
    EXPECT_EQ(score.star, 3);
    EXPECT_FALSE(ctrl->IsSkippable());
  }
}

TEST_F(PuzzleCtrlTest, WhereNothingIsLeftToGoOffNobodyIsAskedToSkip) {
  // The only move is spent on the win, so no bonus follows. Short steps make it hard for a brief
  // offer to slip through.
  Begin(R"("stage": 5, "touchLimit": 1, "goals": { "RED": 2 }, "board": ["RRBYG", "BYGBY", "YGBYG"])");
  Tap(0, 2);
  while (Count("clear") == 0) {
    Play(0.05f);
    ASSERT_FALSE(ctrl->IsSkippable());
  }
}

// ---- boosters ----

TEST_F(PuzzleCtrlTest, ABoosterServesTheTapForWhichItWasArmed) {
  Begin(R"("legend": { "#": { "kind": "BRICK", "life": 2 }, "s": { "kind": "SMALLSINKER" } },
           "board": ["R#B", "#s#", "YYG"])");
  EXPECT_TRUE(ctrl->UseItemRow());
  // With the row booster armed, the first request for the drill is answered with false, and the
  // second one arms it.
  EXPECT_FALSE(ctrl->UseItemDrill());
  EXPECT_TRUE(ctrl->UseItemDrill());
  // The sinker refuses the drill, which stays armed for the next tap.
  Tap(1, 1), Settle();  // no drill for her
  EXPECT_EQ(Count("item 1"), 0);
  const Ref<BlockHandler> lone = At(0, 2);
  Tap(0, 2);
  // Armed while the drill is still at work. It must neither change that tap nor be used up by it.
  EXPECT_TRUE(ctrl->UseItemRow());  // for the next tap
  Settle();
  EXPECT_FALSE(lone);
  EXPECT_EQ(Count("item 1"), 1);
  // Neither booster costs a move, and a refused one does not either.
  EXPECT_EQ(ctrl->totalTouchCount, 0);
  Tap(0, 0), Settle();
  EXPECT_EQ(Count("item 3"), 1);
}

TEST_F(PuzzleCtrlTest, BoostersWaitForRoomAndSayWhenTheyStand) {
  Begin(blue + std::string(R"("legend": { "#": { "kind": "BRICK" }, "1": { "kind": "ROW" } }, "board": ["#1#"])"),
        {BoosterType::VIDEO, BoosterType::ITEM, BoosterType::NONE});
  // The board has no plain block to turn into a special. Only when the ROW has cleared the bricks
  // and blue blocks have come do both boosters find a place.
  EXPECT_EQ(Count("placed 1"), 0);
  Tap(1, 0), Settle();
  EXPECT_EQ(Count("placed 0"), 1);
  EXPECT_EQ(Count("placed 1"), 1);
  EXPECT_EQ(CountSpecials(), 2) << Picture();

  Begin(
      blue + std::string(R"("goals": { "BRICK": "all" }, "legend": { "#": { "kind": "BRICK" }, "1": { "kind": "ROW" } },
                              "board": ["#1#"])"),
      {BoosterType::NONE, BoosterType::ITEM, BoosterType::NONE});
  // The same blast now meets the goal, so the free cells come too late for the booster.
  Tap(1, 0), Play(5);
  EXPECT_EQ(Count("placed 1"), 0) << "a won level needs none";
}

TEST_F(PuzzleCtrlTest, TheWinningStreakBringsItsSpecials) {
  Begin(std::string(R"("board": ["BYGBY", "YGBYG"])"), {}, true, 2);
  EXPECT_EQ(Count("silver"), 1);
  // One special stands at the start. The other two come with the animation's events, which the
  // test calls itself, so the sum is 1 + 2 = 3.
  EXPECT_EQ(CountSpecials(), 1);
  ctrl->OnWinningStreakAnimationEventCallback({}, 0);
  ctrl->OnWinningStreakAnimationEventCallback({}, 1);
  Play(1);
  EXPECT_EQ(CountSpecials(), 3) << Picture();
}

// ---- the automatic player ----

TEST_F(PuzzleCtrlTest, TapsAreRatedByWhatTheyBring) {
  Begin(R"("goals": { "RED": 2, "YELLOW": 9 }, "legend": { "#": { "kind": "BRICK" } },
           "board": ["YYRRB", "GGGGG", "BY#YY"])");
  const std::vector<int> rates = ctrl->GetRecommendRates({});
  ASSERT_EQ(rates.size(), 99u);
  // The list is a table of 9 by 11 cells whatever the board's size, row by row from the bottom:
  // (3, 0) is at 3 and (2, 1) at 11.
  const auto rateAt = [&](std::size_t x, std::size_t y) { return rates[y * 9 + x]; };
  EXPECT_EQ(rateAt(0, 0), 11);                         // no move
  EXPECT_EQ(rateAt(8, 10), 1);                         // no cell
  // Comes to 81, against 11 for a cell without a move.
  EXPECT_EQ(rateAt(3, 0), 10 * (1 + 3 + 1 + 2) + 11);  // two blocks and a brick, two steps to the goal
  // Comes to 100, so the five greens beat the yellow pair though green is no goal.
  EXPECT_EQ(rateAt(2, 1), 10 * (1 + 6 + 2) - 1 + 11);  // leaves a line special
  Tap(2, 2), Settle();
  EXPECT_EQ(Left(0), 0);
}

// ---- boards larger than the screen ----

TEST_F(PuzzleCtrlTest, TheWindowFollowsTheGoals) {
  const std::string plain = R"(".........", )";
  std::string rows;
  // Text row i is board row 14 - i: eight bricks lie in row 0, one in row 13, and the hive spans
  // rows 10 and 11.
  for (int i = 0; i < 15; ++i)
    rows += i == 14 ? R"("####.####")" : i == 1 ? R"("YBB#YBYBY", )" : i == 3 || i == 4 ? R"("...hh....", )" : plain;
  Begin(
      blue +
      fmt::format(
          R"("scroll": "DOWN", "goals": {{ "BRICK": "all" }}, "legend": {{ "#": {{ "kind": "BRICK" }}, "h": {{ "kind": "HIVE", "life": 3 }} }},
                              "board": [{}])",
          rows));
  Settle();
  // The figures fit a window of eleven rows named by its middle one: 9 shows rows 4 to 14, and 5
  // shows rows 0 to 10.
  EXPECT_EQ(ctrl->grid->currentPositionY, 9);
  Tap(1, 13);
  Settle();
  // The pair took the only brick in the upper part. The other eight lie at the bottom, so the
  // window goes down and its edge runs through the hive.
  EXPECT_EQ(Left(), 8);
  EXPECT_EQ(ctrl->grid->currentPositionY, 5);
  EXPECT_TRUE(ctrl->grid->IsValidMap(0, 0));
  EXPECT_FALSE(ctrl->grid->IsValidMap(0, 13));
  for (const auto part : {BlockBlocker::HIVE, BlockBlocker::HIVENEIGHBOR})
    EXPECT_EQ(CountOf({+BlockType::BLOCKER, +part, 0, 0}), 0) << "the window's edge cut it";
  EXPECT_TRUE(ctrl->grid->CheckValid());
}

}  // namespace
