/*
 * Checks the views that show the goals and the score of a level: a goal's number, its icon and the
 * star bar. They are made from templates, so drawings and views are set up once for the suite,
 * while each test has a World of its own. Stepping that world moves the animations on, and results
 * are read from the scene objects that the views write to.
 */
#include <gtest/gtest.h>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Templates.h"
#include "puzzle/level/ScoreInfo.h"
#include "puzzle/views/MissionIcon.h"
#include "puzzle/views/PuzzleMission.h"
#include "puzzle/views/PuzzleProgress.h"
#include "puzzle/views/Views.h"
#include "tests/Assets.h"

namespace {

class GoalsTest : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    OpenDrawings();
    RegisterViews();
  }
  // Steps by a sixtieth of a second until the given time is covered.
  void Run(float seconds) {
    for (float time = 0; time < seconds; time += 1 / 60.0f) world.Step(1 / 60.0);
  }
  World world;
};

TEST_F(GoalsTest, TheNumberOfAGoalFollowsWhatFliesThere) {
  const Ref<SceneObject> view = engine::Templates::Make("PuzzleMission");
  const auto goal = view->Get<PuzzleMission>();
  const auto number = [&] { return view->Find("MissionText")->Get<engine::Text>()->GetText(); };
  const auto isTicked = [&] { return view->Find("Check")->IsActive(); };
  const MissionInfo plain{.missionType = +MissionType::BLOCK, .type = +BlockType::NORMAL, .missionCount = 2};
  goal->Init(plain, {plain}, 1);
  // The first argument is how many are left, not how many were taken: 1 and then 0 for a goal of
  // 2.
  goal->Collect(1, BlockColor::RED, {1, 1, 0}, 0, 1);
  goal->Collect(0, BlockColor::BLUE, {1, 1, 0}, 0, 1);
  // Both pieces are still on their way, so the goal waits and the number stays at 2 until they
  // land.
  EXPECT_TRUE(goal->IsAwaiting());
  EXPECT_EQ(number(), "2");
  EXPECT_FALSE(isTicked());
  Run(1);
  EXPECT_EQ(number(), "0");
  EXPECT_TRUE(isTicked());
  EXPECT_FALSE(world.Find("PuzzleMission/missionIcon"));  // they went back to their pool

  // What does not fly ticks down in place.
  const MissionInfo bricks{.missionType = +MissionType::BLOCK,
                           .type = +BlockType::BLOCKER,
                           .detailType = +BlockBlocker::BRICK,
                           .missionCount = 5};
  goal->Init(bricks, {bricks}, 1);
  // No step of the world is run before the number is read, so the change from 5 to 4 has to show
  // at once.
  goal->Collect(4, BlockColor::RANDOM, {}, 0, 1);
  EXPECT_EQ(number(), "4");
}

// Icons are used again and again.
TEST_F(GoalsTest, ADrawingOnlyShiftsItsOwnIcon) {
  const auto icon = engine::Templates::Make("MissionIcon")->Get<MissionIcon>();
  // Just the red block has an offset. Blue comes second on the same icon, so scale 1 and height 0
  // show that the shift for red was undone.
  icon->missionOffsets = {{.key = "block_red", .scale = 0.5f, .position = {0, 4}}};
  const PuzzleMission::MissionParameter parameter{};
  const SceneObject& drawing = *icon->Object().Find("Icon");
  for (const auto color : {BlockColor::RED, BlockColor::BLUE}) {
    icon->SetData({.missionType = +MissionType::BLOCK, .type = +BlockType::NORMAL, .blockColor = +color}, &parameter);
    EXPECT_EQ(drawing.Scale().x, color == BlockColor::RED ? 0.5f : 1);
    EXPECT_EQ(drawing.GetRect().AnchoredPosition().y, color == BlockColor::RED ? 4 : 0);
  }
}

TEST_F(GoalsTest, TheScoreLightsItsStars) {
  const Ref<SceneObject> bar = engine::Templates::Make("PuzzleProgress");
  const auto progress = bar->Get<PuzzleProgress>();
  ScoreInfo score;
  // There has been no Init yet, so the bar must cope with having no star limits.
  progress->SetProgress(score);  // a level without stars
  progress->Init({1000, 2000, 3000});
  score.score = 900;
  progress->SetProgress(score);
  EXPECT_EQ(score.star, 0);
  // 2400 passes 1000 and 2000 but not 3000, which makes two stars, and the bar heads for 2400 /
  // 3000 = 0.8.
  score.score = 2400;
  progress->SetProgress(score);
  EXPECT_EQ(score.star, 2);
  Run(0.4f);
  EXPECT_NEAR(bar->Find("Progress")->Get<engine::Image>()->amount, 0.8f, 0.01f);
  // With an empty list the old limits must go; 5000 would pass all three of them.
  progress->Init({});
  score = {.score = 5000};
  progress->SetProgress(score);
  EXPECT_EQ(score.star, 0) << "those of the level before";
}

}  // namespace
