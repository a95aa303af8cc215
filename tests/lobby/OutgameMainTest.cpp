/*
 * Opens the lobby scene by its parameters and goes through the ways a player leaves it: into a
 * level, through the back key, and into the menu. OpenAfter decides by the number of cleared
 * levels what the button offers, and PlayLevel follows it until the level's own screen is on top.
 * Results of a level are reported straight to the puzzle's event handler with the missions of the
 * running level.
 */
#include "lobby/OutgameMain.h"

#include "engine/device/LifeCycle.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "tests/SceneTest.h"
#include "wallet/Wallet.h"

namespace {

class OutgameMainTest : public SceneTest {
 protected:
  OutgameMainTest() : SceneTest("OutgameV2") {}

  void OpenAfter(int levelsWon) {
    // Marked before the scene is asked for, so that the button has the right level when it first
    // appears.
    for (int stage = 0; stage < levelsWon; ++stage) Record(stage).isClear = true;
    Ask(OutgameEnterParams{});
    Run(1);
    ASSERT_EQ(Top(), "OutgameMain");
  }
  void PlayLevel() {
    Click("PlayButton");
    Run(1);
    ASSERT_EQ(Top(), "ReadyPopup");
    Click("BtnPlay");
    Run(9);
    Stack().RequestPopUI("TutorialOverlay");
    Run(1);
    ASSERT_EQ(Top(), "IngameMain");
  }
};

TEST_F(OutgameMainTest, TheButtonLeadsIntoTheNextLevelAndTheLevelBack) {
  OpenAfter(9);
  EXPECT_EQ(Words("Label"), "Level 10");
  PlayLevel();
  EXPECT_EQ(Root::Data().currentLevel.stage, 9);

  const auto level = world.FindFirst<PuzzleCtrl>();
  PuzzleCtrlEventHandler::onPuzzleClear({5000, 2, 9}, 9, level->GetMissions());
  Run(3);
  Click("BtnNext");
  Run(2);
  ASSERT_EQ(Top(), "OutgameMain");
  EXPECT_EQ(Words("Label"), "Level 10") << "the won level, for a moment";
  // Three to four seconds after the press the button must have moved on; two seconds after it, it
  // still shows the level just won.
  Run(2);
  EXPECT_EQ(Words("Label"), "Level 11");

  // Whoever gives up comes back as well.
  PlayLevel();
  PuzzleCtrlEventHandler::onPuzzleFail(GameOver::NOTOUCHBLOCK, world.FindFirst<PuzzleCtrl>()->GetMissions());
  Run(1.5);
  ASSERT_EQ(Top(), "ReadyPopup");
  Click("Cross");
  Run(4);
  EXPECT_EQ(Top(), "OutgameMain");
  EXPECT_EQ(Words("Label"), "Level 11");
}

TEST_F(OutgameMainTest, AfterTheLastLevelItStaysPlayable) {
  const int levels = static_cast<int>(Root::Data().levelData.size());
  OpenAfter(levels);
  // There is no level after the last, so the button stays at the count of levels, whose stage is
  // one less.
  EXPECT_EQ(Words("Label"), "Level " + std::to_string(levels));
  PlayLevel();
  EXPECT_EQ(Root::Data().currentLevel.stage, levels - 1);
}

TEST_F(OutgameMainTest, TheCountersFollowTheWallet) {
  OpenAfter(1);
  Wallet::Gain("lumicoin", 1000);
  std::vector<std::string> counts;
  for (const Ref<engine::Text>& text : Stack().TopMenu()->Object().GetBelow<engine::Text>())
    counts.push_back(text->GetText());
  // The lives come first, then the coins: 300 from the start and the 1000 gained, with a comma at
  // the thousands.
  EXPECT_EQ(counts, (std::vector<std::string>{"5", "1,300"}));
}

TEST_F(OutgameMainTest, TheBackKeyAsksBeforeTheGameEnds) {
  OpenAfter(1);
  engine::LifeCycle& life = engine::LifeCycle::Current();
  // The answer that stays comes first, because after the other one the game is already quitting
  // and a refusal could no longer be told apart.
  for (const auto& [answer, quits] : {std::pair("First", false), std::pair("Second", true)}) {
    Stack().OnEventBackKey();
    Run(1);
    ASSERT_EQ(Top(), "CommonTwoButtonPopup");
    Click(answer);
    Run(1);
    EXPECT_EQ(life.IsQuitting(), quits);
  }
}

TEST_F(OutgameMainTest, TheMenuSwitchesMusicForGood) {
  OpenAfter(1);
  Click("MenuBtn");
  Run(0.5);
  Click("Bgm");
  // Reads the player's data anew from what was saved, so a switch that had changed in memory alone
  // would be on again.
  Root::Reload();
  EXPECT_FALSE(Root::Data().options.record().bgm);
  Click("MenuCurtain");
  Run(0.5);
  // Looks through the buttons below the top screen, since a folded menu has to take its buttons
  // out of reach and not just out of sight.
  for (const Ref<engine::Button>& button : Stack().GetUIBase(Top())->Object().GetBelow<engine::Button>())
    EXPECT_NE(button->Object().name, "Bgm") << "folded in again";
}

}  // namespace
