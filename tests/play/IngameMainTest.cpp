/*
 * Plays through the level screen with clicks, the back key and level events, and checks the popup
 * on top, the level's record and the wallet. Open chooses a level and shows the screen, and Begin
 * waits until taps count. A test then ends the level by an event or on the real board and follows
 * the popups from there. Steps depend on simulated time: a click needs its popup to have arrived,
 * so the runs between them are part of the test.
 */
#include "play/IngameMain.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "album/CollectionManager.h"
#include "engine/device/LifeCycle.h"
#include "engine/draw/Renderer.h"
#include "engine/sound/SoundSource.h"
#include "platform/Profile.h"
#include "play/popups/ReadyPopup.h"
#include "player/PathProgress.h"
#include "player/PlannerBuild.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/level/LevelText.h"
#include "session/Course.h"
#include "session/DelayedQuitHelper.h"
#include "session/LevelWon.h"
#include "tests/Ads.h"
#include "tests/SceneTest.h"
#include "tests/analytics/EventLog.h"
#include "tests/engine/draw/DriverMayKeepMemory.h"
#include "time/TimerTypeImpl.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

// Levels are ended by their events.
class IngameMainTest : public SceneTest {
 protected:
  IngameMainTest() : SceneTest("IngameV2") {}

  // Waits just long enough for the screen to appear. The level is still held at this point, so
  // Begin has to follow before any play.
  void Open(int stage) {
    ASSERT_TRUE(ChooseLevel(stage));
    Ask(IngameEnterParams{});
    Run(0.2);
  }
  // Until the first tap counts. Tutorials have their own tests.
  void Begin(double seconds = 6) {
    Run(seconds);
    // A tutorial left on top would take the taps meant for the board.
    Stack().RequestPopUI("TutorialOverlay");
    Run(1);
  }
  PuzzleCtrl& Level() { return *world.FindFirst<PuzzleCtrl>(); }
  // The screen's own word of it.
  int MovesShown() {
    const Ref<SceneObject> screen = &Stack().GetUIBase("IngameMain")->Object();
    for (const Ref<engine::Text>& text : screen->GetBelow<engine::Text>())
      if (text->Object().name == "RemainCount") return std::stoi(text->GetText());
    // No count of moves can equal -1, so a missing text fails the comparison.
    return -1;
  }
  // The event carries the result, so the goals and the board are not played. As in the other
  // helpers, a failed ASSERT leaves just the helper, and the test goes on.
  void Win(int score, int star) {
    PuzzleCtrlEventHandler::Current().onPuzzleClear({score, star, 9}, 9);
    Run(3);
    ASSERT_EQ(Top(), "ClearPopup");
  }
  int Lives() { return Wallet::GetItemCount(Item::Lives); }
  void UnlockBoosters() {
    Data::TutorialRecord& known = Root::Data().tutorialdata.record();
    known.isUnlockHammer = known.isUnlockFirerocketCol = known.isUnlockFirerocketRow = known.isUnlockShuffle = true;
  }
  // Taps one block that has a partner and returns. On a board without a group it does nothing.
  void TapAGroup() {
    for (const Ref<BlockHandler>& block : world.FindAll<BlockHandler>())
      if (block->info.Is(BlockType::NORMAL) && Level().grid->GetNormalMatchBlock(block).size() > 1)
        return Level().TouchDownBlock(block);
  }
  // Counts blocks of the goal's own kind until it is met, without a tap.
  void MeetGoals() {
    for (const Goal& goal : Level().Goals().list)
      while (!goal.IsMet())
        Level().goals.Count(BlockInfo(goal.info.type, goal.info.detailType, 0, goal.info.blockColor), {});
  }
  // The back key opens the menu, which needs its half second before the exit can be clicked.
  void AskToLeave() {
    Stack().OnEventBackKey();
    Run(0.5);
    Click("ExitRoot");
    Run(1);
    ASSERT_EQ(Top(), "PlayExitPopup");
  }
  void RunOutOfMoves() {
    // The limit is emptied first so that it agrees with the event; the moves of a continue then
    // start from zero.
    Level().touchLimit = 0;
    PuzzleCtrlEventHandler::Current().onPuzzleFail(GameOver::TOUCHLIMIT);
    Run(1.5);
    ASSERT_EQ(Top(), "ContinuePopupV2");
  }
  // Sees first what would be lost, and then a last offer.
  void GiveUp() {
    // The first refusal leaves a popup of the same name on top, so that name stands twice.
    for (const char* screen : {"ContinuePopupV2", "ContinuePopupV2", "DontGiveUpPopup"}) {
      ASSERT_EQ(Top(), screen);
      Click("BtnNo");
      Run(1.5);
    }
  }
};

TEST_F(IngameMainTest, ABoosterIsSpentOnceItStandsOnTheBoard) {
  Wallet::Gain(Item::Rocket, 1);
  Wallet::Gain(Item::Bomb, 1);
  const int lines = Wallet::GetItemCount(Item::Rocket), bombs = Wallet::GetItemCount(Item::Bomb);
  ASSERT_TRUE(ChooseLevel(9));
  // The first place is the rocket's and the second the bomb's, so just the bomb is taken from the
  // wallet.
  Ask(IngameEnterParams{.useBoosters = {BoosterType::VIDEO, BoosterType::ITEM}});
  Run(0.2);
  // The board is not ready yet, and so nothing has been taken.
  EXPECT_EQ(Wallet::GetItemCount(Item::Bomb), bombs);
  Begin(8);
  EXPECT_EQ(Wallet::GetItemCount(Item::Bomb), bombs - 1);
  EXPECT_EQ(Wallet::GetItemCount(Item::Rocket), lines) << "a video has paid for it";
}

TEST_F(IngameMainTest, AWonLevelIsKeptAndOpensTheNext) {
  Open(0);
  EXPECT_EQ(Top(), "ReadyRibbonPopup");
  EXPECT_TRUE(Level().IsTouchBlocker()) << "the level waits for its ribbon";
  Begin();
  EXPECT_EQ(Top(), "IngameMain");
  EXPECT_FALSE(Level().IsTouchBlocker());

  LevelWon told;
  // The win comes by reference, and what a listener adds to it reaches the popup. The copy is made
  // after the addition.
  OnLevelWon().Add([&told](LevelWon& won) {
    won.finds.push_back({"icon_map", 7});
    told = won;
  });
  // Read before the goals are reported. The bonus uses up the moves, yet the win must still tell
  // how many were left at that moment.
  const int left = Level().touchLimit;
  PuzzleCtrlEventHandler::Current().onGoalsMet();
  Level().touchLimit = 0;  // the bonus takes the rest
  Win(5000, 2);
  EXPECT_EQ(told.NewStars(), 2);
  EXPECT_EQ(told.movesLeft, left);
  EXPECT_EQ(Words("Count"), "+7") << "what a listener has found is shown";
  EXPECT_TRUE(Record(0).isClear);
  EXPECT_FALSE(Record(1).locked);
  EXPECT_EQ(Wallet::GetItemCount(Item::Stars), 2);
  Click("BtnNext");
  Run(1);
  EXPECT_EQ(Root::Data().currentLevel.stage, 1);

  // A worse attempt takes nothing away, and stars are paid once.
  ASSERT_TRUE(ChooseLevel(0));
  Begin();
  Win(3000, 1);
  // The second win has 1 star and 3000 points; the record keeps 2 and 5000, and the wallet stays
  // at 2.
  EXPECT_EQ(Record(0).starCount, 2);
  EXPECT_EQ(Record(0).bestScore, 5000);
  EXPECT_EQ(Wallet::GetItemCount(Item::Stars), 2);
}

// A phone may end what it has put aside.
TEST_F(IngameMainTest, WhoeverLeavesOrEndsTheGameOnceTheGoalsAreMetHasAllOfHisWin) {
  engine::LifeCycle& life = engine::LifeCycle::Current();
  life.quitting.Add([] { DelayedQuitHelper::QuitApplication(); });  // as the game does
  Open(0);
  Begin();
  MeetGoals();
  TapAGroup();
  Run(5);
  ASSERT_TRUE(Level().IsWon()) << "the bonus runs";
  Level().AddScore(1'000'000);  // more than whoever skips it gets
  // No frame runs between this call and the checks, so the win must be saved and paid before
  // SetPaused returns.
  life.SetPaused(true);
  EXPECT_EQ(Record(0).starCount, 3);
  EXPECT_GT(Record(0).bestScore, 1'000'000);
  EXPECT_EQ(Wallet::GetItemCount(Item::Stars), 3);
  life.SetPaused(false);
  Run(3);
  ASSERT_EQ(Top(), "ClearPopup");

  Click("BtnNext");
  Run(1);
  Begin();
  MeetGoals();  // nobody has been told yet
  // With no moves left there is nothing for a bonus to use.
  Level().touchLimit = 0;
  life.Quit();
  Run(0.2);
  EXPECT_EQ(Record(1).starCount, 1);
  // Three stars of the first level and one of the second. The popup after the pause has not paid
  // the first three again.
  EXPECT_EQ(Wallet::GetItemCount(Item::Stars), 4);
}

// 81 tiles burst at once.
TEST_F(IngameMainTest, ABlastIsHeardOfAtMostSixSourcesOfASound) {
  ASSERT_TRUE(ChooseLevel(0));
  std::string board;
  for (int row = 0; row < 9; ++row) board += std::string(row ? ", " : "") + "\"RRRRRRRRR\"";
  // The cast replaces just the layout part of the current level and leaves its other fields, such
  // as the stage. Nine rows of one colour form a single group of 81, and the blue goal keeps the
  // blast from winning.
  static_cast<Data::LevelGameData&>(Root::Data().currentLevel) =
      ReadLevelText(R"({"goals": {"BLUE": 99}, "touchLimit": 9, "rate": [1, 1, 0, 1, 0, 0],
                        "easyRate": [1, 1, 0, 1, 0, 0], "board": [)" +
                    board + "]}");
  Ask(IngameEnterParams{});
  Begin();
  Level().TouchDownBlock(Level().grid->Blocks()[{4, 4}]);
  std::size_t most = 0;
  for (int frame = 0; frame < 120; ++frame) {
    // A new map for each frame, so it counts sources that sound at the same time, apart for each
    // clip.
    std::map<const engine::SoundClip*, std::size_t> heard;
    for (const Ref<engine::SoundSource>& source : world.FindAll<engine::SoundSource>())
      if (source->IsPlaying()) most = std::max(most, ++heard[source->clip.get()]);
    // Single steps, because a longer run could pass over the loudest frame.
    world.Step(1.0 / 60);
  }
  // Equality shows both that the limit is reached and that it is kept.
  EXPECT_EQ(most, 6u);
}

TEST_F(IngameMainTest, ALostLevelGoesOnForAPriceOrBeginsAgain) {
  Open(0);
  Begin();
  const int moves = MovesShown(), coins = Wallet::GetItemCount(Item::Coins);

  RunOutOfMoves();
  EXPECT_EQ(Words("Price"), "Free") << "the first time ever";
  Click("BtnContinue");
  Run(2.5);
  // The limit was 0, so these are the five moves of the continue.
  EXPECT_EQ(MovesShown(), 5);
  Run(5);

  // After the free continue the price doubles, 70 and then 140, which makes the 210 coins below.
  for (const int price : {70, 140}) {
    RunOutOfMoves();
    EXPECT_EQ(Words("Price"), std::to_string(price));
    Click("BtnContinue");
    Begin();
  }
  EXPECT_EQ(Wallet::GetItemCount(Item::Coins), coins - 210);

  // What is left after 210 coins does not cover the next price.
  RunOutOfMoves();
  Click("BtnContinue");
  Run(1);
  ASSERT_EQ(Top(), "StorePopup") << "too few coins lead to more";
  Click("Cross");
  Run(1);
  EXPECT_EQ(Top(), "ContinuePopupV2");
  GiveUp();
  ASSERT_EQ(Top(), "ReadyPopup");
  // The attempt was continued three times and still counts as one failure.
  EXPECT_EQ(Record(0).failCount, 1);
  Click("BtnPlay");
  Begin();
  EXPECT_EQ(Top(), "IngameMain");
  EXPECT_EQ(MovesShown(), moves);
}

TEST_F(IngameMainTest, AnAttemptThatIsWonCannotBeGivenUp) {
  Open(7);
  Begin();
  Root::Data().gamedata.record().carrotLevel = 2;
  EXPECT_TRUE(Root::Data().gamedata.record().isPlaying);
  AskToLeave();
  // Meeting the goals is enough to record the win, although the level has not reported its end and
  // the question still stands open.
  PuzzleCtrlEventHandler::Current().onGoalsMet();
  EXPECT_FALSE(Root::Data().gamedata.record().isPlaying) << "whoever closes the game now pays no life";
  EXPECT_TRUE(Record(7).isClear) << "and has won";
  Run(1);
  EXPECT_EQ(Top(), "IngameMain") << "the question goes by itself";
  // A loss reported after the win must leave the failures, the lives and the carrot level as they
  // are.
  PuzzleCtrlEventHandler::Current().onPuzzleFail(GameOver::NOTOUCHBLOCK);
  Win(5000, 1);
  EXPECT_EQ(Record(7).failCount, 0);
  EXPECT_EQ(Lives(), 5);
  EXPECT_EQ(Root::Data().gamedata.record().carrotLevel, 2);
}

TEST_F(IngameMainTest, AWinIsToldWithWhatItTook) {
  Record(6).starCount = 1;
  // The free continue is marked as used, so the one below is paid.
  Root::Data().userdata.record().isFirstContinue = true;
  ASSERT_TRUE(ChooseLevel(6));
  Root::Data().currentLevel.touchLimit = 25;
  Ask(IngameEnterParams{});
  Run(4);
  // This level introduces a booster, and its popup has to be closed before play begins.
  Click("BtnClose");
  Begin();
  RunOutOfMoves();
  Click("BtnContinue");
  Run(6);

  EventLog log;
  // The level gives 25 moves and the continue 5 more, so 30 taps use them up exactly.
  Level().totalTouchCount = 30;
  PuzzleCtrlEventHandler::Current().onPuzzleClear({5000, 2, 30}, 30);
  const std::vector<std::string> told = log.Take();
  EXPECT_THAT(told, Contains(AllOf(StartsWith("LevelQuality"), HasSubstr(R"("6")"), HasSubstr("-19"),
                                   HasSubstr("GainMove:25|UseMove:30|Retry:1"))));
  EXPECT_THAT(told, Contains(AllOf(StartsWith("Clearinfo"), HasSubstr(R"("1_2")"), HasSubstr(R"("25_5_30_0")"))));
}

TEST_F(IngameMainTest, AnOfferStandsBetweenTheLevelAndTheLobby) {
  for (int stage = 0; stage < 18; ++stage) Record(stage).isClear = true;
  Open(18);
  Begin();
  Win(5000, 1);
  // This button would lead on to the next level, but here an offer comes first and its refusal
  // leads to the lobby.
  Click("BtnNext");
  Run(1);
  ASSERT_EQ(Top(), "BeginnerPopup");
  Click("BtnNo");
  Run(3);
  EXPECT_EQ(Top(), "OutgameMain");
}

TEST_F(IngameMainTest, TheFirstBoostersAreGivenOnceTheStarChestIsKnown) {
  Open(8);
  Begin();
  // The second true asks again: the bombs must stay at 3 and not become 6.
  for (const bool isChestKnown : {false, true, true}) {
    Root::Data().userdata.record().isStarRewardTutorialComplete = isChestKnown;
    Ask(ReadyQuestion{});
    Run(1);
    EXPECT_EQ(Wallet::GetItemCount(Item::Bomb), isChestKnown ? 3 : 0);
    Stack().PopAllUI();
    Run(0.5);
  }
}

// The player asks for the way out while the last lumi still falls.
TEST_F(IngameMainTest, ALevelIsWonBehindTheQuestion) {
  ASSERT_TRUE(ChooseLevel(7));
  Data::LevelData& level = Root::Data().currentLevel;
  // Cells are stored column by column. With a height of 9, cell (4, 1) would be entry 4 * 9 + 1 =
  // 37.
  const auto cell = [&](int x, int y) -> BlockInfo& {
    return level.blockInfo.at(static_cast<std::size_t>(x * level.height + y));
  };
  // Sinkers already in the level become ordinary blocks, so the one placed below is the last.
  for (BlockInfo& block : level.blockInfo)
    if (block.Is(BlockType::SINKER)) block = {+BlockType::NORMAL, 0, 0, +BlockColor::BLUE};
  // Four red blocks stand under the sinker with blue ones on both sides. One tap takes the whole
  // column and the sinker has the full way to fall.
  for (int y = 0; y < 4; ++y) {
    cell(4, y) = {+BlockType::NORMAL, 0, 0, +BlockColor::RED};
    for (const int beside : {3, 5}) cell(beside, y) = {+BlockType::NORMAL, 0, 0, +BlockColor::BLUE};
  }
  cell(4, 4) = {+BlockType::SINKER, +BlockSinker::SMALLSINKER, 0, 0};
  level.missionInfo.at(0).missionCount = 1;
  Ask(IngameEnterParams{});
  Begin();

  Level().TouchDownBlock(Level().grid->Blocks()[{4, 0}]);
  while (Level().IsTouchBlocker()) Run(0.05);
  // Touches count again while the sinker is still on its way. This is the gap in which the player
  // can ask to leave.
  EXPECT_FALSE(Level().IsWon());
  Stack().OnEventBackKey();
  Run(0.1);
  Click("ExitRoot");
  while (!Level().goals.AreMet()) Run(0.05);
  Run(0.05);
  EXPECT_TRUE(Record(7).isClear) << "before the board has settled: the game may be killed now";
  Run(20);
  EXPECT_EQ(Top(), "ClearPopup");
  // The level screen and the clear popup; the question must not remain between them.
  EXPECT_EQ(Stack().CurrentUICount(), 2);
  EXPECT_EQ(Record(7).failCount, 0);
  EXPECT_EQ(Lives(), 5);
}

TEST_F(IngameMainTest, SomeLevelsBringANewFriend) {
  for (int stage = 0; stage < 59; ++stage) Record(stage).isClear = true;
  // The records were set directly, so the collection is brought up to date before the level that
  // opens the next friend.
  CollectionManager::Instance().CheckUnlockedCollection();
  Open(59);
  Begin();
  // Win would not do here, as it expects the clear popup, and that comes after the friend has been
  // shown.
  PuzzleCtrlEventHandler::Current().onPuzzleClear({5000, 1, 9}, 9);
  Run(4);
  ASSERT_EQ(Top(), "CollectionOpenPopup");
  EXPECT_TRUE(CollectionManager::Instance().At(1).isOpened);
  Click("BtnOk");
  Run(1);
  EXPECT_EQ(Top(), "ClearPopup");
}

TEST_F(IngameMainTest, TheLastLevelOfAnEpisodeBringsItsChest) {
  // Nineteen levels are won already, and stage 19, counted from zero, is the twentieth and last of
  // the episode.
  for (int stage = 0; stage < 19; ++stage) Record(stage).isClear = true;
  Open(19);
  Begin();
  Win(5000, 1);
  Click("Chest");
  Run(1);
  ASSERT_EQ(Top(), "ChestOpenPopup");
  Click("Stage");
  Run(0.5);
  EXPECT_THAT(Root::Data().userdata.record().episodeRewardInfo.value(), StartsWith("1|")) << "it is paid";
}

TEST_F(IngameMainTest, WhoeverLeavesWhileTheLastGoalComesHomeHasWon) {
  Open(7);
  Begin();
  AskToLeave();
  // The goals are met while the question is open, but the level has not reported it. Leaving must
  // look at the goals themselves, or it would count as a loss.
  MeetGoals();
  Click("Leave");
  Run(1.5);
  EXPECT_EQ(Record(7).failCount, 0);
  EXPECT_EQ(Lives(), 5);
}

TEST_F(IngameMainTest, OnlyCheatersGetPastLevelsWithoutPlaying) {
  Open(2);
  Begin();
  IngameMain& screen = *Stack().GetUIBase("IngameMain")->Object().Get<IngameMain>();
  // Without the right to cheat the call changes nothing.
  screen.OnCheatClearLevels(3);
  EXPECT_EQ(Root::Data().currentLevel.stage, 2);
  Profile::SetEnableCheat(true);
  screen.OnCheatClearLevels(3);
  // Stages 2, 3 and 4 count as won, and stage 5 becomes the current one without being won.
  EXPECT_EQ(Root::Data().currentLevel.stage, 5);
  EXPECT_TRUE(Record(4).isClear);
  EXPECT_FALSE(Record(5).isClear);
  Begin();
  screen.OnCheatStarClear(2);
  EXPECT_EQ(Record(5).starCount, 2);

  ASSERT_TRUE(ChooseLevel(PlannerBuild::LastLevelNumber() - 1));
  screen.Init();
  screen.OnEditClear();
  Run(1);
  EXPECT_EQ(Top(), "OutgameMain") << "nothing follows the last level";
  EXPECT_FALSE(Root::Data().gamedata.record().isPlaying) << "the next start would take a life";
}

TEST_F(IngameMainTest, CheatersFindNothingOverTheBoardOfALevelThatIsBehindThem) {
  Profile::SetEnableCheat(true);
  Open(2);
  IngameMain& screen = *Stack().GetUIBase("IngameMain")->Object().Get<IngameMain>();
  Run(0.5);
  // The ribbon of the level before may still stand when the next one begins. The text must name
  // the new level, "Level 4" for stage 3.
  for (const int stage : {3, 4}) {
    screen.OnCheatClearLevels(1);
    Run(0.5);
    EXPECT_EQ(Stack().GetUIBase("ReadyRibbonPopup")->Object().Find("Root/LevelNumber")->Get<engine::Text>()->GetText(),
              fmt::format("Level {}", stage + 1));
  }
  Begin();
  // Now the offer to continue lies over the board; the cheated win has to replace it and cost no
  // life.
  RunOutOfMoves();
  screen.OnCheatStarClear(3);
  Run(0.5);
  EXPECT_EQ(Top(), "ClearPopup");
  EXPECT_EQ(Lives(), 5);
  screen.OnEditClear();
  Begin();
  EXPECT_EQ(Top(), "IngameMain");
  EXPECT_EQ(Root::Data().currentLevel.stage, 5);
}

TEST_F(IngameMainTest, EachLevelHasItsPictureTaken) {
  const DriverMayKeepMemory driver;
  // Taking pictures needs a renderer, so a small unseen one is opened before the level and closed
  // at the end.
  engine::Renderer::Current().OpenUnseen({90, 160});
  Open(0);
  Stack().GetUIBase("IngameMain")->Object().Get<IngameMain>()->CoStartScreenShot();
  Run(0.5);
  for (const int level : {1, 2})
    EXPECT_TRUE(std::filesystem::exists(folder / fmt::format("ScreenShot/Level/Level_{}.png", level)));
  // The tour through the levels must not count as winning them.
  EXPECT_FALSE(Record(0).isClear);
  engine::Renderer::Current().Close();
}

// The question may still be on its way when the level ends.
TEST_F(IngameMainTest, ALossTakesTheQuestionAway) {
  Open(0);
  Begin();
  // The loss comes at once after the click, shortly after it, and when the question has had time
  // to open. The three continues cost nothing, 70 and 140; a new player's coins would not pay for
  // a fourth round.
  for (const double later : {0.0, 0.05, 0.5}) {
    Stack().OnEventBackKey();
    Run(0.5);
    Click("ExitRoot");
    Run(later);
    RunOutOfMoves();
    // The level screen and the offer to continue, with no question left under it.
    EXPECT_EQ(Stack().CurrentUICount(), 2) << later;
    Click("BtnContinue");
    Begin();
    ASSERT_EQ(Top(), "IngameMain") << later;
  }
}

TEST_F(IngameMainTest, AnAttemptCostsOneLifeHoweverItIsLost) {
  std::string ends;
  OnAttemptEnded().Add([&](const PuzzleCtrl&, bool isWon) { ends += isWon ? "won " : "lost "; });
  Open(4);
  Begin();
  RunOutOfMoves();
  Click("BtnContinue");
  Begin();
  // A continued loss is not the end of the attempt and costs no life.
  EXPECT_EQ(Lives(), 5);
  RunOutOfMoves();
  GiveUp();
  EXPECT_EQ(Lives(), 4);
  EXPECT_EQ(Record(4).failCount, 1);
  Run(1);
  EXPECT_EQ(Words("Count"), "4") << "one sees it go";
  // One life is added and taken again while the popup is open, so its number must follow the
  // wallet. Four lives remain for the next attempt.
  Wallet::Gain(Item::Lives, 1);
  EXPECT_EQ(Words("Count"), "5") << "one sees it come back";
  Wallet::Use(Item::Lives, 1);
  Click("BtnPlay");
  Begin();
  AskToLeave();
  Click("Leave");
  Run(1.5);
  EXPECT_EQ(Lives(), 3);
  // The attempt ended when the player left, so a late loss takes no second life and is not told
  // again.
  PuzzleCtrlEventHandler::Current().onPuzzleFail(GameOver::NOTOUCHBLOCK);
  EXPECT_EQ(Lives(), 3);
  EXPECT_EQ(ends, "lost lost ");
}

// Lives may become unlimited in the middle of a level, or cease to be so.
TEST_F(IngameMainTest, ALevelCostsNothingThatBeginsOrEndsWithUnlimitedLives) {
  // This kind of loss brings no offer to continue and leads straight to the popup for the next
  // try.
  const auto lose = [this] {
    PuzzleCtrlEventHandler::Current().onPuzzleFail(GameOver::NOTOUCHBLOCK);
    Run(2.5);
    ASSERT_EQ(Top(), "ReadyPopup");
    EXPECT_EQ(Lives(), 5);
  };
  TimerManager& timers = TimerManager::Instance();
  timers.AddTimer(TimerTypeImpl::InfiniteHeart, 60);
  Open(4);
  Begin();
  // Unlimited lives at the start are enough, even if they have run out by the time of the loss.
  timers.RemoveTimer(TimerTypeImpl::InfiniteHeart);
  lose();
  EXPECT_EQ(Words("Count"), "5") << "no heart breaks";
  Click("BtnPlay");
  Begin();
  // The other way round: the level begins with counted lives and ends with unlimited ones.
  timers.AddTimer(TimerTypeImpl::InfiniteHeart, 60);
  lose();
}

TEST_F(IngameMainTest, AnAgentPlaysWithoutAWordAndForNothing) {
  Open(0);
  Begin();
  ASSERT_TRUE(ChooseLevel(6));  // with a new booster, and a tutorial
  IngameMain& screen = *Stack().GetUIBase("IngameMain")->Object().Get<IngameMain>();
  const Ref<SceneObject> agent = &world.Make("Agent");
  screen.SetAgent(agent);
  screen.StartAgent(10);
  Run(2);
  EXPECT_EQ(Top(), "IngameMain");
  // The limit is the number given to the agent and not that of the level.
  EXPECT_EQ(Level().touchLimit, 10);
  EXPECT_FALSE(Level().IsTouchBlocker());
  // Both endings must pass without a popup, a record or a lost life.
  PuzzleCtrlEventHandler::Current().onPuzzleFail(GameOver::TOUCHLIMIT);
  PuzzleCtrlEventHandler::Current().onPuzzleClear({5000, 3, 9}, 9);
  Run(1);
  EXPECT_EQ(Top(), "IngameMain");
  EXPECT_FALSE(Record(6).isClear);
  EXPECT_EQ(Lives(), 5);

  // The agent's object must be gone before Init; then the ribbon for a person comes back.
  world.Destroy(*agent);
  screen.Init();
  Run(0.5);
  EXPECT_EQ(Top(), "ReadyRibbonPopup") << "a person plays again";
}

TEST_F(IngameMainTest, TheLeagueHasLayoutsOfItsOwn) {
  // Set before Open, which asks for the screen with default parameters and names no course.
  Course::SetLobby(Course::League());
  Open(19);
  EXPECT_EQ(Top(), "ReadyRibbonChampsPopup");
  Begin();
  // The steps of AskToLeave are written out, as that helper insists on the ordinary popup. For the
  // same reason Win is not used below.
  Stack().OnEventBackKey();
  Run(0.5);
  Click("ExitRoot");
  Run(1);
  ASSERT_EQ(Top(), "PlayExitChampsPopup");
  Click("Leave");
  Run(1.5);
  ASSERT_EQ(Top(), "ReadyChampsPopup");
  Click("BtnPlay");
  Begin();
  PuzzleCtrlEventHandler::Current().onPuzzleFail(GameOver::TOUCHLIMIT);
  Run(1.5);
  ASSERT_EQ(Top(), "ContinueChampsPopupV2");
  Click("BtnContinue");
  Begin();
  PuzzleCtrlEventHandler::Current().onPuzzleClear({5000, 2, 9}, 9);
  Run(3);
  EXPECT_EQ(Top(), "ClearChampsPopup");
  EXPECT_FALSE(Record(19).isClear) << "the path of levels stays as it was";
}

TEST_F(IngameMainTest, AVideoTakesTheFirstPaidContinuesPlace) {
  engine::AdStandIn& ads = StartAds();
  Root::Data().userdata.record().isFirstContinue = true;  // the free one is long gone
  Open(4);
  Begin();
  const int coins = Wallet::GetItemCount(Item::Coins);

  RunOutOfMoves();
  // The first video ends without its reward: no moves are given, and the same offer stays.
  ads.script = {.earnsReward = false};
  Click("BtnVideoAds");
  Run(1);
  EXPECT_EQ(Top(), "ContinuePopupV2") << "who closes the video early may choose again";
  ads.script = {.earnsReward = true};
  Click("BtnVideoAds");
  Run(2.5);
  // A video gives three moves, where a paid continue gives five.
  EXPECT_EQ(MovesShown(), 3);

  // The video does not raise the price: the first continue paid with coins still costs 70. Gifts
  // come with the second.
  for (const auto& [price, hasGifts] : {std::pair{70, false}, {140, true}}) {
    Run(5);
    RunOutOfMoves();
    EXPECT_EQ(Words("Price"), std::to_string(price));
    EXPECT_EQ(Find("Plus") != nullptr, hasGifts) << price;
    Click("BtnContinue");
  }
  EXPECT_EQ(Wallet::GetItemCount(Item::Coins), coins - 210);
}

TEST_F(IngameMainTest, AVideoThatEndsTooLateIsNoAnswer) {
  engine::AdStandIn& ads = StartAds();
  Root::Data().userdata.record().isFirstContinue = true;
  Open(4);
  Begin();
  RunOutOfMoves();
  ads.script = {.frames = 100};
  Click("BtnVideoAds");
  Run(0.1);
  // The offer is refused while the video is still running.
  GiveUp();
  Run(3);
  EXPECT_EQ(Top(), "ReadyPopup");
  // A reward that arrives after the refusal must not add moves to the lost level.
  EXPECT_EQ(Level().touchLimit, 0);
}

TEST_F(IngameMainTest, ProgressThatIsRestoredInPlayOutlivesTheLossOfTheLevel) {
  Open(0);
  Begin();
  // Ten won levels are written straight into the saved data while a level is being played, and the
  // reload takes them over.
  for (std::size_t stage = 0; stage < 10; ++stage) {
    Root::Data().levelData.at(stage).SetRecord({.starCount = 1, .isClear = true});
    Root::Data().levelData[stage].SaveContext();
  }
  Root::Reload();
  PuzzleCtrlEventHandler::Current().onPuzzleFail(GameOver::NOTOUCHBLOCK);
  Run(1.5);
  EXPECT_EQ(Top(), "ReadyPopup");
  // Reads again what the loss has saved. Had it written an older copy of the progress, the ten
  // levels would be gone here.
  Root::Reload();
  EXPECT_EQ(PathProgress::LastClearLevelIndex(), 9);
  EXPECT_EQ(Record(0).failCount, 1);
}

TEST_F(IngameMainTest, ABoosterIsFreeInItsFirstLevelAndSpentInOthers) {
  // Unlock levels count from one and stages from zero.
  const int free = Root::Data().itemUnlockLevel->drill - 1;
  Open(free);
  Run(3.5);
  ASSERT_EQ(Top(), "ItemUnlockPopup");
  EXPECT_TRUE(Level().IsTouchBlocker()) << "the level waits until the booster has been shown";
  Click("BtnClose");
  Begin(4);

  // Counted after the popup, so anything it gave is already included.
  const int owned = Wallet::GetItemCount(Item::Hammer);
  // Arms the hammer and strikes the first ordinary block. Unlike a tap, the blow needs no group.
  const auto use = [&] {
    Click("Hammer");
    for (const Ref<BlockHandler>& block : world.FindAll<BlockHandler>())
      if (block->info.Is(BlockType::NORMAL)) {
        Level().TouchDownBlock(block);
        break;
      }
    Run(5);
  };
  // Taken before the blow and compared five seconds after it, so the shaken bars must have come
  // back to their place.
  const float height = Find("RemainCount")->Object().WorldPosition().y;
  use();
  EXPECT_EQ(Wallet::GetItemCount(Item::Hammer), owned);
  EXPECT_NEAR(Find("RemainCount")->Object().WorldPosition().y, height, 0.01f) << "the blow shakes the bars, no more";
  ASSERT_TRUE(ChooseLevel(free + 1));
  // Loads the newly chosen level without leaving the screen.
  Stack().GetUIBase("IngameMain")->Object().Get<IngameMain>()->Init();
  Begin(7);
  use();
  EXPECT_EQ(Wallet::GetItemCount(Item::Hammer), owned - 1);
}

// The marks of the last tap still fly to the goals, which step back then.
TEST_F(IngameMainTest, WhatFliesToTheGoalsLandsWhileABoosterIsArmed) {
  UnlockBoosters();
  Open(26);
  Begin();
  for (int tap = 0; tap < 8; ++tap) {
    TapAGroup();
    // After 0.6 s the marks are in flight. If the board still blocks touches the booster cannot be
    // armed, and this round just checks the landing.
    Run(0.6);
    const bool isPressed = !Level().IsTouchBlocker();
    if (isPressed) Click("Hammer");
    Run(2);
    EXPECT_TRUE(Level().goals.AreAllShown()) << tap;
    // A second click disarms the booster, so the next tap is an ordinary one.
    if (isPressed) Click("Hammer");
  }
}

TEST_F(IngameMainTest, TheMenuFoldsAndLeavesTheLevelOnRequest) {
  Open(0);
  Begin();
  const auto back = [&] {
    Stack().OnEventBackKey();
    Run(0.5);
  };
  back();
  Click("BgmRoot");
  EXPECT_FALSE(Root::Data().options.record().bgm);
  // The second press folds the menu and the third opens it again for the exit.
  back();
  back();
  Click("ExitRoot");
  Run(1);
  ASSERT_EQ(Top(), "PlayExitPopup");
  // In the question the key means staying, so no failure is counted until Leave is clicked.
  back();
  EXPECT_EQ(Top(), "IngameMain") << "the back key goes on playing";
  EXPECT_EQ(Record(0).failCount, 0);
  back();
  Click("ExitRoot");
  Run(1);
  Click("Leave");
  Run(1.5);
  EXPECT_EQ(Top(), "ReadyPopup");
  EXPECT_EQ(Record(0).failCount, 1);
}

}  // namespace
