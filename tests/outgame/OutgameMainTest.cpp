/*
 * Drives the opened lobby the way a player does, with drags, clicks and the back key, and reads
 * the result from the page index, the counters and the top of the screen stack. Each test starts
 * with OpenAfter and then lets frames run, since screens, counters and guides take time to settle.
 * The guides share one place through OutgameTutorialManager, so a second is refused while one
 * shows.
 */
#include "outgame/OutgameMain.h"

#include "engine/controls/Input.h"
#include "engine/device/Device.h"
#include "engine/device/LifeCycle.h"
#include "outgame/OutgameTutorialManager.h"
#include "tests/LobbyTest.h"
#include "wallet/Items.h"

namespace {

class OutgameMainTest : public LobbyTest {
 protected:
  // In units of a window that is 720 wide.
  void Drag(float by) {
    engine::DeviceFacts& facts = engine::Device::Current().facts;
    // Screen, display and safe area all get the same size, so one pixel is one unit and a fifth of
    // the width is 720 / 5 = 144.
    facts.screenSize = facts.displaySize = {720, 1280};
    facts.safeArea = {0, 0, 720, 1280};
    Run(0.1);
    engine::Input& input = engine::Input::Current();
    const Vec2 from{400, 900};
    input.TouchDown(from);
    // The finger moves in three steps with frames between them, so that the page sees a drag and
    // not a jump.
    for (const float share : {0.3f, 0.6f, 1.0f}) {
      world.Step(0.02);
      input.TouchMove(from + Vec2{by * share, 0});
    }
    world.Step(0.02);
    input.TouchUp(from + Vec2{by, 0});
    Run(0.5);
  }
  int Page() { return Shell().ActivatePageIndex(); }
};

TEST_F(OutgameMainTest, AFifthOfTheWidthTurnsThePage) {
  OpenAfter(1);
  // Each drag starts from the page the last one left. 143 is one short and stays, 144 turns. A
  // drag of 500 still turns one page only, and at Collection, the last on that side, it changes
  // nothing.
  struct {
    float by;
    OutgamePageType page;
  } drags[]{{-143, OutgamePageType::Lobby},      {-144, OutgamePageType::Team}, {-500, OutgamePageType::Collection},
            {-500, OutgamePageType::Collection}, {144, OutgamePageType::Team},  {300, OutgamePageType::Lobby},
            {300, OutgamePageType::Events},      {-300, OutgamePageType::Lobby}};
  for (const auto& [by, page] : drags) {
    Drag(by);
    EXPECT_EQ(Page(), static_cast<int>(page)) << by;
    const Ref<OutgamePageBase> lobby = Shell().GetPage<OutgamePageBase>();
    EXPECT_FALSE(lobby->IsEntered()) << "the store is not in view";
  }
}

TEST_F(OutgameMainTest, TheCountersFollowTheWallet) {
  OpenAfter(1);
  EXPECT_EQ(Counter("Coin"), "300");
  Own(Item::Coins, 9'999'999);
  Run(0.6);  // coins that do not fly
  EXPECT_EQ(Counter("Coin"), "9,999,999");
  Own(Item::Coins, 0);
  Run(0.4);  // counts down
  EXPECT_EQ(Counter("Coin"), "0");
  EXPECT_EQ(Counter("Heart"), "Full");
  Own(Item::Lives, 12);
  EXPECT_EQ(TextIn("Heart", "HeartCount")->GetText(), "12");
  // Below full, the counter gives the time until the next life in place of the word.
  Own(Item::Lives, 3);
  EXPECT_EQ(Counter("Heart"), "30:00");
}

TEST_F(OutgameMainTest, TheBackKeyAsksBeforeTheGameEnds) {
  OpenAfter(1);
  engine::LifeCycle& life = engine::LifeCycle::Current();
  // The answer that stays has to come first, because after the second the game is quitting.
  for (const auto& [answer, quits] : {std::pair("First", false), std::pair("Second", true)}) {
    Stack().OnEventBackKey();
    Run(1);
    ASSERT_EQ(Top(), "CommonTwoButtonPopup");
    Click(answer);
    Run(1);
    EXPECT_EQ(life.IsQuitting(), quits);
  }
}

TEST_F(OutgameMainTest, TheMenuFoldsBehindWhatItOpens) {
  OpenAfter(1);
  Click("MenuBtn");
  Run(0.5);
  Click("SettingBtn");
  Run(1);
  EXPECT_EQ(Top(), "SettingPopup");
  for (const Ref<engine::Button>& button : Shell().Object().GetBelow<engine::Button>())
    EXPECT_NE(button->Object().name, "SettingBtn") << "folded in again";
}

// ---- guides ----

TEST_F(OutgameMainTest, AGuideLetsOneButtonAnswerAndEndsWithIt) {
  OpenAfter(1);
  const Ref<SceneObject> album = Shell().CollectionBtn();
  int ended = 0;
  // Gives back whether the guide was taken. Its callback holds ended by reference, so both guides
  // add to the same count.
  const auto guide = [&] {
    return OutgameTutorialManager::SetTutorials(
        {.fingerTarget = album, .allowButtonNames = {"rightBtn"}, .text = "Congratulations!", .finCallback = [&] {
           ++ended;
         }});
  };
  ASSERT_TRUE(guide());
  EXPECT_FALSE(guide()) << "one shows already";
  Run(0.2);
  Click("MenuBtn");
  Stack().OnEventBackKey();
  Run(0.5);
  // Neither the other button nor the back key got through, or a popup would be on top.
  EXPECT_EQ(Top(), "OutgameMain");
  EXPECT_EQ(ended, 0);
  Click("rightBtn");
  Run(0.5);
  EXPECT_EQ(ended, 1);
  EXPECT_EQ(Page(), static_cast<int>(OutgamePageType::Collection)) << "the button did its work";

  // So does the end of what it points at: no button stays dead.
  ASSERT_TRUE(guide());
  // Hiding the target ends the guide as well, and the back key must then open its popup again.
  album->SetActive(false);
  Run(0.1);
  EXPECT_EQ(ended, 2);
  Stack().OnEventBackKey();
  Run(1);
  EXPECT_EQ(Top(), "CommonTwoButtonPopup");
}

}  // namespace
