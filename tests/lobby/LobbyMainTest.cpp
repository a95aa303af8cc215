/*
 * Walks from the lobby into a level and back, and watches what the lobby shows and which screen
 * may open when. Several tests hand the lobby the result of a level as parameters instead of
 * playing one: the stars owned already include the new ones, and the lobby counts them up as they
 * land. Others put greetings, guides and prizes in each other's way and check their order. Time
 * passes in Run and in the watched steps, so the waits between the presses are part of each test.
 */
#include "lobby/LobbyMain.h"

#include "album/CollectionManager.h"
#include "engine/device/LifeCycle.h"
#include "events/league/ChampionsLeagueQuestions.h"
#include "events/stars/StarChestBanner.h"
#include "lobby/LobbyFriends.h"
#include "outgame/OutgameTutorialManager.h"
#include "player/PlannerBuild.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "rating/RateQuestions.h"
#include "rewards/LatePrize.h"
#include "session/SettingsQuestion.h"
#include "tests/HearTime.h"
#include "tests/LobbyTest.h"
#include "wallet/Items.h"

namespace {

class LobbyMainTest : public LobbyTest {
 protected:
  void PlayLevel() {
    Click("PlayButton");
    Run(2);
    // This offer can come between the button and the ready screen, depending on the level; it is
    // declined so that both ways meet again.
    if (Top() == "HardLevelPackagePopup") Click("BtnNo");
    Run(1);
    // A failed ASSERT leaves this helper but not the test that called it, so the checks after the
    // call still run.
    ASSERT_EQ(Top(), "ReadyPopup");
    Click("BtnPlay");
    Run(9);
    Stack().RequestPopUI("TutorialOverlay");
    Run(1);
    ASSERT_EQ(Top(), "IngameMain");
  }
  std::string Level() { return TextIn("PlayButton", "Label")->GetText(); }
  // "17/20", or "Full!".
  std::string Chest() { return TextIn("Btn_StarChestBanner", "Count")->GetText(); }
  // Each new text of the chest, with that of the button at that moment.
  std::vector<std::string> WatchTheWayHome(double seconds) {
    std::vector<std::string> seen;
    for (double time = 0; time < seconds; time += 0.02) {
      world.Step(0.02);
      const std::string now = Chest() + ", " + Level();
      // Keeps a text when it differs from the last one, so the list shows the changes in their
      // order and not how long each lasted. Steps of 0.02 seconds are short enough to see single
      // stars land.
      if (seen.empty() || seen.back() != now) seen.push_back(now);
    }
    return seen;
  }
};

TEST_F(LobbyMainTest, TheButtonLeadsIntoTheNextLevelAndTheLevelBack) {
  OpenAfter(9);
  EXPECT_EQ(Level(), "Level 10");
  PlayLevel();
  // Stages count from 0 and the button from 1, so "Level 10" is stage 9.
  EXPECT_EQ(Root::Data().currentLevel.stage, 9);

  // Tells of the win directly, without moves on the board. The 2 is the number of stars, which the
  // chest shows as "2/20" at the end.
  PuzzleCtrlEventHandler::Current().onPuzzleClear({5000, 2, 9}, 9);
  Run(3);
  Click("BtnNext");
  Run(2);
  ASSERT_EQ(Top(), "OutgameMain");
  EXPECT_EQ(Level(), "Level 10") << "the won level, until its stars are home";
  Run(4);
  EXPECT_EQ(Level(), "Level 11");
  EXPECT_EQ(Chest(), "2/20");

  // Whoever gives up comes back as well.
  PlayLevel();
  PuzzleCtrlEventHandler::Current().onPuzzleFail(GameOver::NOTOUCHBLOCK);
  Run(1.5);
  ASSERT_EQ(Top(), "ReadyPopup");
  Click("Cross");
  Run(4);
  EXPECT_EQ(Top(), "OutgameMain");
  EXPECT_EQ(Level(), "Level 11");
}

TEST_F(LobbyMainTest, APressOnPlayShowsInItsOwnFrame) {
  OpenAfter(12);
  Click("PlayButton");
  // There is no Run between the press and the check, so the screen has to open within the press
  // itself.
  EXPECT_EQ(Top(), "ReadyPopup");
}

TEST_F(LobbyMainTest, AfterTheLastLevelItStaysPlayable) {
  const int levels = PlannerBuild::LastLevelNumber();
  OpenAfter(levels);
  EXPECT_EQ(Level(), "Level " + std::to_string(levels));
  PlayLevel();
  EXPECT_EQ(Root::Data().currentLevel.stage, levels - 1);
}

// ---- the way home ----

using testing::ElementsAre;

TEST_F(LobbyMainTest, StarsAreCountedAsTheyLandAndThenTheButtonGoesOn) {
  // The 19 include the two stars just won, so the chest begins at 19 - 2 = 17. With
  // isPlayedLastLevel set the button waits on level 12 until the last star is home.
  Own(Item::Stars, 19);
  OpenAfter(12, {.isClear = true, .isPlayedLastLevel = true, .prevStar = 0, .currStar = 2});
  EXPECT_THAT(WatchTheWayHome(5),
              ElementsAre("17/20, Level 12", "18/20, Level 12", "19/20, Level 12", "19/20, Level 13"));
}

TEST_F(LobbyMainTest, TheChestIsFullWithTheStarThatFillsIt) {
  Own(Item::Stars, 21);
  OpenAfter(12, {.isClear = true, .prevStar = 0, .currStar = 3});
  // Begins at 21 - 3 = 18 and is full at 20. The third star changes nothing that can be seen, so
  // the list ends there. Without isPlayedLastLevel the button shows 13 from the start.
  EXPECT_THAT(WatchTheWayHome(5), ElementsAre("18/20, Level 13", "19/20, Level 13", "Full!, Level 13"));
}

TEST_F(LobbyMainTest, AFullChestTakesNoMore) {
  Own(Item::Stars, 21);
  OpenAfter(12);
  Shell().OnPostExit();  // into a level that pays no stars, and back
  // Set before the lobby is entered, which is when it is read. The same 21 stars and three new
  // ones as above, but this chest was full before the level, so it is not wound back to 18.
  Shell().GetPage<LobbyMain>()->SetParam({.isClear = true, .prevStar = 0, .currStar = 3});
  Shell().GoTo(OutgamePageType::Lobby, false);
  EXPECT_THAT(WatchTheWayHome(5), ElementsAre("Full!, Level 13"));
}

TEST_F(LobbyMainTest, WhoeverLeavesWhileStarsFlyFindsThemArrived) {
  Own(Item::Stars, 19);
  OpenAfter(12, {.isClear = true, .isPlayedLastLevel = true, .prevStar = 0, .currStar = 2});
  Run(1.2);
  Shell().GoTo(OutgamePageType::Store, true);
  Run(0.5);
  Shell().GoTo(OutgamePageType::Lobby, false);
  // One entry: on the return both numbers are final at once, and the flight is not shown a second
  // time.
  EXPECT_THAT(WatchTheWayHome(5), ElementsAre("19/20, Level 13"));
}

// ---- friends ----

TEST_F(LobbyMainTest, AFriendComesOnceTheAlbumHasAllOfIt) {
  CollectionManager& album = CollectionManager::Instance();
  for (int stage = 0; stage < 60; ++stage) Record(stage).isClear = true;
  album.CheckUnlockedCollection();
  const int index = 1, key = album.At(index).key;
  // One piece short of the whole, which the single piece added further down completes.
  album.AddCollectionPiece(index, 29);
  OpenAfter(60);
  Run(3);
  const std::string name = album.At(index).name;
  const auto hides = [&] {
    const Ref<SceneObject> friends = &world.FindFirst<LobbyFriends>()->Object();
    // The bush covers the place of a friend who has not come yet, so it is active as long as the
    // friend is missing.
    return friends->Find(name + "/Bush")->IsActive();
  };
  EXPECT_TRUE(hides());
  album.AddCollectionPiece(index, 1);
  Root::Data().userdata.record().isCollectionTutorialComplete = true;
  CollectionManager::FinishTutorial();
  // Leaves the lobby and enters it again, since the friend arrives on entering. Screens that open
  // on the way are closed before the look at the bush.
  Shell().GoTo(OutgamePageType::Store, false);
  Shell().GoTo(OutgamePageType::Lobby, false);
  while (Top() != "OutgameMain") Stack().RequestPopTopUI(), Run(0.5);
  Run(4);
  EXPECT_FALSE(hides()) << key;
}

// ---- signs and guides ----

TEST_F(LobbyMainTest, TheHandPointsAtItOnceAndNothingElseAnswers) {
  Own(Item::Stars, 21);
  OpenAfter(12, {.isClear = true, .isPlayedLastLevel = true, .prevStar = 0, .currStar = 3});
  Run(1);
  // Pressed while the stars still fly and the chest's guide is not yet up, so the player's own
  // choice goes first.
  Tap("PlayButton");
  Run(6);
  EXPECT_EQ(Top(), "ReadyPopup");
  EXPECT_FALSE(OutgameTutorialManager::IsShowing()) << "the player has something else in mind";
  Click("Cross");
  while (Top() != "OutgameMain") Run(0.02);
  Run(0.1);
  // A screen that opens a moment after another has closed holds the guide back too; the guide
  // appears once the lobby has been free for a while.
  Ask(SettingsQuestion{});
  Run(1);
  EXPECT_FALSE(OutgameTutorialManager::IsShowing()) << "something follows from what has closed";
  Stack().RequestPopTopUI();
  Run(1);
  ASSERT_TRUE(OutgameTutorialManager::IsShowing());
  // The prize arrives while the hand is showing. It must not cover the hand, and the tap on play
  // after it must lead nowhere.
  ShowLate("Star Rush", Goods{{Item::Coins, 400}});
  Tap("PlayButton");
  Run(1);
  EXPECT_EQ(Top(), "OutgameMain");
  Tap("Btn_StarChestBanner");
  Run(1);
  EXPECT_EQ(Top(), "ChestOpenPopup");
  Stack().RequestPopTopUI();
  Run(2);
  EXPECT_FALSE(OutgameTutorialManager::IsShowing());
  EXPECT_EQ(Top(), "LetterPopup") << "the prize has waited for the hand";
}

// Play is pressed while the calendar's coins still fly, and another greeting is due.
TEST_F(LobbyMainTest, NoGreetingOpensOverWhatThePlayerHasOpened) {
  OpenAfter(52);
  // Clears what greets on the first visit, so that the calendar and the winning streak set up
  // below are the next in line.
  for (int i = 0; i < 12; ++i) {
    Run(0.5);
    if (Top() != "OutgameMain") Stack().RequestPopTopUI();
  }
  HearTime(world, {2026, 8, 15, 12});
  Root::Data().userdata.record().isCollectionTutorialComplete = true;
  Root::Data().gamedata.record().carrotLevel = 1;
  engine::Preferences::SetInt("winningstreak_needshoweffect", 1);
  Shell().GoTo(OutgamePageType::Store, false);
  Shell().GoTo(OutgamePageType::Lobby, false);
  Run(2);
  ASSERT_EQ(Top(), "LumisCalendarPopup");
  Click("OpenButton");
  Run(2);
  for (; Top() == "ChestOpenPopup"; Run(0.1)) Click("Stage");
  while (Top() != "RewardAnimation") Run(0.05);
  // Half a second into the flight of the coins, which is when the streak's popup would be next.
  Run(0.5);
  Tap("PlayButton");
  Run(4);
  ASSERT_EQ(Top(), "ReadyPopup");
  Click("Cross");
  Run(2);
  EXPECT_EQ(Top(), "WinningStreakPopup") << "it has waited";
}

// Today's present may be taken already, on the player's other device.
TEST_F(LobbyMainTest, TheCalendarWaitsAWhileForTheGameFromTheCloud) {
  engine::Preferences::SetInt("DUPLANE_USE_ALWAYS_SYNC", 1);
  HearTime(world, {2026, 8, 15, 12});
  OpenAfter(25);
  Run(3);
  EXPECT_EQ(Top(), "OutgameMain");
  // While the calendar is held back, the lobby still has to accept a copy from the cloud.
  EXPECT_TRUE(world.FindFirst<LobbyMain>()->IsReadyForCopy());
  // Nothing in this test brings a copy, so the wait has to end by itself.
  Run(9);
  EXPECT_EQ(Top(), "LumisCalendarPopup");
}

TEST_F(LobbyMainTest, TheCrossClosesAlsoWhatTheBackKeyLeavesOpen) {
  OpenAfter(12);
  // Each question has a type of its own. Lambdas without captures turn into plain function
  // pointers, which lets the four stand in one array.
  constexpr std::array<void (*)(), 4> screens{[] { Ask(HavingFunQuestion{}); }, [] { Ask(RateQuestion{}); },
                                              [] { Ask(FeedbackQuestion{}); },
                                              [] { Ask(ChampionsLeagueInfoQuestion{}); }};
  for (const auto open : screens) {
    open();
    Run(0.5);
    const std::string screen = Top();
    Stack().OnEventBackKey();
    Run(0.5);
    // The back key must leave the screen where it is. The cross after it then shows that the
    // screen is not stuck.
    EXPECT_EQ(Top(), screen);
    Click("Cross");
    Run(0.5);
    EXPECT_EQ(Top(), "OutgameMain") << screen;
  }
}

}  // namespace
