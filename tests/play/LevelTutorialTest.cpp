/*
 * Starts early levels under the in-game scene and plays their tutorials through the overlay and
 * its finger. Begin resets a level's record and opens or re-initialises the main screen, after
 * which a test taps at the finger's place, clicks the skip button or touches the board directly.
 * Results are read from the puzzle control, the wallet and the name of the top screen, after
 * enough game time has been run for animations to end.
 */
#include "play/LevelTutorial.h"

#include "engine/draw/Canvas.h"
#include "play/IngameMain.h"
#include "play/popups/TutorialOverlay.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "tests/SceneTest.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

namespace {

// The first levels, played by following the hand.
class LevelTutorialTest : public SceneTest {
 protected:
  LevelTutorialTest() : SceneTest("IngameV2") {}

  void Begin(int stage) {
    ASSERT_TRUE(ChooseLevel(stage));
    // Assigning a whole new record also puts the other members back to their defaults, so a level
    // begun again keeps nothing of the round before.
    Record(stage) = {.locked = false};
    // A main screen that is already open is initialised again in place; only the first Begin of a
    // test has to ask for it.
    if (const Ref<UIBase> screen = Stack().GetUIBase("IngameMain"))
      screen->Object().Get<IngameMain>()->Init();
    else
      Ask(IngameEnterParams{});
    Run(4);
    if (Top() == "ItemUnlockPopup") Click("BtnClose");
    Run(1);
  }
  PuzzleCtrl& Level() { return *world.FindFirst<PuzzleCtrl>(); }
  int Walls() {
    return static_cast<int>(Level().GetBlockTypePoints({+BlockType::BLOCKER, +BlockBlocker::BRICK, 0, 0}).size());
  }
  const BlockInfo bear{+BlockType::BLOCKER, +BlockBlocker::TEDDYBEAR, 0, 0};
  // Where the finger's tip is, by a touch that finds its own way.
  void TapWhereTheHandPoints() {
    ASSERT_EQ(Top(), "TutorialOverlay");
    const Ref<SceneObject> finger = Stack().GetUIBase(Top())->Object().Find("Finger");
    ASSERT_TRUE(finger->IsActive());
    // The press goes to whatever lies under the finger's origin on the screen, not to a block
    // chosen by the test. A finger drawn in the wrong place, or an overlay that covers its own
    // target, therefore fails here.
    const Vec2 place = engine::Canvas::ToScreen(*finger, {});
    const Ref<SceneObject> hit = engine::Pointer::HitAt(place);
    ASSERT_TRUE(hit);
    hit->GetAround<engine::IPointerDown>()->OnPointerDown({.position = place});
    Run(0.4);
  }
};

// Two taps must count as two touches and leave no rocket. The column and row kinds are added
// together, since either may be on the board.
TEST_F(LevelTutorialTest, TheHandFindsTheRocketHoweverItLies) {
  for (int game = 0; game < 40; ++game) {
    Begin(1);
    TapWhereTheHandPoints();
    Run(3);
    EXPECT_EQ(Level().totalTouchCount, 1);
    TapWhereTheHandPoints();
    Run(3);
    EXPECT_EQ(Level().totalTouchCount, 2);
    EXPECT_EQ(Level().GetBlockTypePoints({+BlockType::ITEM, +BlockItem::COL, 0, 0}).size() +
                  Level().GetBlockTypePoints({+BlockType::ITEM, +BlockItem::ROW, 0, 0}).size(),
              0u);
  }
}

TEST_F(LevelTutorialTest, TheNextStepWaitsUntilTheGoalsHaveFlownHome) {
  Begin(0);
  TapWhereTheHandPoints();
  // Only the 0.4 seconds within the tap have passed, so the goals are still on their way. The
  // short steps that follow catch the overlay within 0.02 seconds of its return; a long step could
  // let late goals arrive unnoticed.
  EXPECT_FALSE(Level().goals.AreAllShown());
  while (Top() != "TutorialOverlay") Run(0.02);
  EXPECT_TRUE(Level().goals.AreAllShown());
}

TEST_F(LevelTutorialTest, TheHammerIsTriedOnAWall) {
  Begin(6);
  // Both counts are taken after Begin, so the comparison covers the two taps alone: one wall
  // fewer, the same number of hammers and no touch counted.
  const int walls = Walls(), hammers = Wallet::GetItemCount(Item::Hammer);
  TapWhereTheHandPoints();
  Run(0.5);
  TapWhereTheHandPoints();
  Run(4);
  EXPECT_EQ(Walls(), walls - 1);
  EXPECT_EQ(Wallet::GetItemCount(Item::Hammer), hammers);
  EXPECT_EQ(Level().totalTouchCount, 0);
  EXPECT_FALSE(Level().IsArmed());
  EXPECT_EQ(Top(), "IngameMain");
}

// The cube needs no second step; the hammer's is skipped.
TEST_F(LevelTutorialTest, ABoosterThatIsLeftArmedShowsIt) {
  for (const int stage : {17, 6}) {
    Begin(stage);
    const Ref<SceneObject> words = Stack().GetUIBase("IngameMain")->Object().Find("Safe/ItemTutorial");
    TapWhereTheHandPoints();
    Run(1);
    if (Top() == "TutorialOverlay") Click("BtnSkip");
    Run(1);
    EXPECT_TRUE(Level().IsArmed() && words->IsActive()) << stage;
    // This touch skips the finger and goes straight to the board, where it uses up the armed
    // booster without counting as a touch.
    Level().TutorialTouch({1, 2});
    Run(4);
    // The negated "or" demands that both are off: the booster is no longer armed and the words are
    // hidden.
    EXPECT_FALSE(Level().IsArmed() || words->IsActive()) << stage;
    EXPECT_EQ(Level().totalTouchCount, 0) << stage;
  }
}

TEST_F(LevelTutorialTest, TheFirstBearIsFreedFromBeside) {
  ASSERT_TRUE(ChooseLevel(4));
  Data::LevelData& level = Root::Data().currentLevel;
  // Cells lie one column after another, so the column is multiplied by the height: with a height
  // of 9, column 3 and row 3 give 3 * 9 + 3 = 30. The change has to come before the screen is
  // entered.
  level.blockInfo.at(static_cast<std::size_t>(3 * level.height + 3)) = bear;
  // Both rounds build the board from the same changed level. The second shows no overlay and makes
  // no tap, so its bear is still there at the end.
  for (const bool isFirst : {true, false}) {
    if (isFirst)
      Ask(IngameEnterParams{});
    else
      Stack().GetUIBase("IngameMain")->Object().Get<IngameMain>()->Init();
    Run(5);
    ASSERT_EQ(Level().GetBlockTypePoints(bear).size(), 1);
    EXPECT_EQ(Top() == "TutorialOverlay", isFirst);
    if (isFirst) TapWhereTheHandPoints();
    Run(3);
    EXPECT_EQ(Level().GetBlockTypePoints(bear).size(), isFirst ? 0 : 1);
  }
}

TEST_F(LevelTutorialTest, WhateverEndsItFreesTheTaps) {
  Begin(7);
  ASSERT_EQ(Top(), "TutorialOverlay");
  Stack().PopAllUI();
  Run(1);
  EXPECT_FALSE(Level().IsTouchBlocker());
  EXPECT_EQ(Top(), "IngameMain");

  // The level is left in the middle of a step.
  Begin(7);
  PuzzleCtrlEventHandler::Current().onPuzzleFail(GameOver::NOTOUCHBLOCK);
  // With the level marked as cleared, the new Init must bring no overlay, and no touch blocker may
  // be left over from the step that was cut short.
  Record(7).isClear = true;
  Stack().GetUIBase("IngameMain")->Object().Get<IngameMain>()->Init();
  Run(5);
  EXPECT_FALSE(Level().IsTouchBlocker());
  EXPECT_NE(Top(), "TutorialOverlay");
}

TEST_F(LevelTutorialTest, WhoeverSkipsAStepSeesNoMore) {
  Begin(1);
  Click("BtnSkip");
  Run(1);
  EXPECT_EQ(Level().totalTouchCount, 0);
  // A direct touch must count as an ordinary one, and the four seconds after it give a further
  // step time to appear if there were one.
  Level().TutorialTouch({3, 0});
  Run(4);
  EXPECT_EQ(Level().totalTouchCount, 1);
  EXPECT_EQ(Top(), "IngameMain");
}

}  // namespace
