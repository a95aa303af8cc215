/*
 * Switches the automatic player on and off from a running play screen. While on, it must walk its
 * levels in a circle, hold player input back and mark nothing as being played; once off, the
 * clock, the stage and the input must be as they were.
 */
#include "autoplay/SameHeuristicAcademy.h"

#include "autoplay/SameHeuristicAgent.h"
#include "play/IngameMain.h"
#include "puzzle/control/HeuristicScriptable.h"
#include "session/Director.h"
#include "tests/SceneTest.h"

namespace {

class SameHeuristicAcademyTest : public SceneTest {
 protected:
  SameHeuristicAcademyTest() : SceneTest("IngameV2") {}
  int Stage() { return Root::Data().currentLevel.stage; }
};

TEST_F(SameHeuristicAcademyTest, WalksThroughItsLevelsAndGivesTheScreenBack) {
  HeuristicScriptable& settings = HeuristicScriptable::Instance();
  // Levels count from 1 and stages from 0, so levels 3 and 4 show up as stages 2 and 3. The speed
  // of 100 is above what is allowed and ends up as 15.
  settings.firstLevel = 3, settings.lastLevel = 4, settings.timeScale = 100;
  Director::Instance().IsFirstSession = false;
  Ask(IngameEnterParams{});
  Run(3);
  const int stageBefore = Stage();
  IngameMain& screen = *Stack().GetUIBase("IngameMain")->Object().Get<IngameMain>();

  EXPECT_TRUE(Root::Data().gamedata.record().isPlaying);
  SameHeuristicAcademy::Toggle(screen);
  EXPECT_FALSE(Root::Data().gamedata.record().isPlaying) << "the next start would take a life";
  EXPECT_EQ(world.clock.timeScale, 15);
  SelectableBlockerManager& blockers = SelectableBlockerManager::Instance();
  EXPECT_FALSE(blockers.IsAllowSelectable("BlockHandler")) << "a tap of whoever watches spends a move";
  // The first entry is read without a step, so Toggle itself must have set the first level.
  std::vector<int> walked{Stage()};
  // Waits for two changes of stage, the second being the return to the first level, and gives up
  // after 3600 pictures.
  for (int pictures = 0; walked.size() < 3 && pictures < 60 * 60; ++pictures) {
    world.StepShown(1.0 / 60);
    if (Stage() != walked.back()) walked.push_back(Stage());
  }
  EXPECT_EQ(walked, (std::vector{2, 3, 2}));

  SameHeuristicAcademy::Toggle(screen);
  Run(1);
  EXPECT_EQ(world.clock.timeScale, 1);
  EXPECT_FALSE(world.clock.isSteady);
  EXPECT_FALSE(world.FindFirst<SameHeuristicAgent>());
  EXPECT_EQ(Stage(), stageBefore);
  EXPECT_TRUE(Course::Current().isAttempt);
  EXPECT_TRUE(blockers.IsAllowSelectable("BlockHandler"));
}

}  // namespace
