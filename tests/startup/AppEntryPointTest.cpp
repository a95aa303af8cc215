/*
 * Starts the game at its first scene and follows the player through the gate: the play button
 * appears after a while, and what it leads to depends on whether the first level has been won. The
 * tests also cover the settings button, the back key and the return from a scene that does not
 * exist.
 */
#include "startup/AppEntryPoint.h"

#include "engine/controls/Input.h"
#include "tests/SceneTest.h"

namespace {

// The gate stands on no stack, so its button is found in the scene.
class AppEntryPointTest : public SceneTest {
 protected:
  AppEntryPointTest() : SceneTest("Start") {}

  Ref<engine::Button> PlayButton() { return world.FindFirst<engine::Button>(); }
  // A failed ASSERT leaves only this helper, and the calling test goes on.
  void Enter() {
    Run(3);
    ASSERT_TRUE(PlayButton());
    PlayButton()->TakeClick();
    Run(2);
  }
  void PressBack() {
    engine::Input::Current().KeyDown(engine::Key::Back);
    engine::Input::Current().KeyUp(engine::Key::Back);
    Run(1);
  }
};

TEST_F(AppEntryPointTest, LeadsANewPlayerIntoTheFirstLevel) {
  Run(1);
  EXPECT_FALSE(PlayButton()) << "it comes once the bar is full";
  Enter();
  EXPECT_TRUE(Stack().GetUIBase("IngameMain"));
  EXPECT_EQ(Root::Data().currentLevel.stage, 0);
  EXPECT_TRUE(engine::Input::Current().IsMultiTouch()) << "a thumb that rests on the board takes no tap from the other";
}

TEST_F(AppEntryPointTest, LeadsHomeWhoeverHasWonTheFirstLevel) {
  Run(1);
  // The win has to be on record before the button is pressed in Enter.
  Record(0).isClear = true;
  Enter();
  EXPECT_EQ(Top(), "OutgameMain");
}

TEST_F(AppEntryPointTest, LeadsBackFromASceneThatCannotBeShown) {
  Run(4);
  Stack().ChangeScene("nowhere");
  Run(1);
  ASSERT_TRUE(PlayButton());
  EXPECT_EQ(Stack().CurrentSceneName(), "Start");
  Enter();
  EXPECT_TRUE(Stack().GetUIBase("IngameMain"));
}

TEST_F(AppEntryPointTest, OpensTheSettingsBesidePlay) {
  Run(4);
  // The settings button is known only by being the last one found, so a button added after it
  // would break this test.
  world.FindAll<engine::Button>().back()->TakeClick();
  Run(1);
  EXPECT_EQ(Top(), "SettingPopup");
}

TEST_F(AppEntryPointTest, AsksOnTheBackKeyOncePlayShows) {
  PressBack();
  EXPECT_EQ(Stack().CurrentUICount(), 0);
  Run(3);
  PressBack();
  ASSERT_EQ(Top(), "CommonTwoButtonPopup");
  // A second press closes the question that the first one opened.
  PressBack();
  EXPECT_EQ(Stack().CurrentUICount(), 0);
}

}  // namespace
