/*
 * Hands words, as from a command line, to the argument handler, lets the run it starts finish, and
 * reads the table and the log it leaves in a folder named by RunGroup. Words that make no sense
 * must throw before anything is played. The last test checks the summary line of the win curve on
 * its own.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "autoplay/CustomSolverResult.h"
#include "autoplay/SolverManager.h"
#include "autoplay/counted/CountedSolverHandler.h"
#include "autoplay/counted/OrvikSolverEnvironmentArgumentHandler.h"
#include "tests/Assets.h"
#include "tests/engine/data/TemporaryFolder.h"

namespace {

class CommandLineRunTest : public testing::Test {
 protected:
  CommandLineRunTest() { OpenDrawings(); }

  // False when nobody is meant.
  bool Run(const std::vector<std::string>& words) {
    EnvironmentArgumentHelper helper{EnvironmentArguments(words)};
    helper.AddHandler(std::make_shared<OrvikSolverEnvironmentArgumentHandler>(
        runs.Path(), std::make_shared<CustomSolverHeader>(), std::make_shared<CountedSolverHandler>(200, 2, 1)));
    helper.ActivateHandler();
    while (SolverManager::Instance().IsActive()) world.Step(0.1);
    // Is reached only when no word was refused; a refusal leaves through an exception from the
    // helper.
    return helper.HasValidHandler();
  }
  std::string FileOf(const std::string& runGroup, const std::string& extension) {
    // Takes the first file with this extension. A folder that does not exist throws here, while
    // one without such a file gives an empty text.
    for (const auto& file : std::filesystem::directory_iterator(runs / runGroup))
      if (file.path().extension() == extension)
        return {std::istreambuf_iterator(std::ifstream(file.path()).rdbuf()), {}};
    return {};
  }

  World world;
  const TemporaryFolder runs;
};

TEST_F(CommandLineRunTest, WritesARowForEachPlay) {
  // Names count in any mix of capitals, and of "2=3" only the 2 is used. Two levels played twice
  // make four rows, and with the heading five line ends.
  EXPECT_TRUE(Run({"RunGroup=nightly", "levels=1-2", "PLAYCOUNT=2=3"}));
  const std::string rows = FileOf("nightly", ".csv"), log = FileOf("nightly", ".txt");
  EXPECT_TRUE(rows.starts_with("Level,IsClear,")) << rows;
  EXPECT_EQ(std::ranges::count(rows, '\n'), 5) << rows;
  // The log repeats the name as it was typed, in small letters.
  EXPECT_NE(log.find("Parameter: levels: 1-2\n"), log.npos) << log;
  EXPECT_NE(log.find("OnEndSolver: "), log.npos) << log;
}

TEST_F(CommandLineRunTest, ALevelWithoutMovesIsLost) {
  Run({"RunGroup=a", "Levels=1", "MoveMultiplier=0"});
  // Nothing was cleared, so the quality is the lowest for a loss, -101, and the move count stays
  // at -1.
  EXPECT_NE(FileOf("a", ".csv").find("\n1,False,-101,-1,"), std::string::npos);
}

TEST_F(CommandLineRunTest, RefusesWhatMakesNoSense) {
  // Without a RunGroup the words are meant for somebody else, so this is no error: Run says false
  // and nothing throws.
  EXPECT_FALSE(Run({"Levels=5"}));
  for (const std::vector<std::string>& words : {std::vector<std::string>{"RunGroup=../x", "Levels=1"},
                                                {"RunGroup", "Levels=1"},
                                                {"RunGroup=a", "Levels=5-2"},
                                                {"RunGroup=a", "Levels=x,900"},
                                                {"RunGroup=a", "Levels=1-2147483647"},
                                                {"RunGroup=a", "Levels=1", "MoveMultiplier=1e30"},
                                                {"RunGroup=a", "Levels=1", "PlayCount=x"}})
    EXPECT_ANY_THROW(Run(words)) << words.back();
  EXPECT_EQ(FileOf("a", ".csv"), "") << "no table without a play";
}

TEST(WinCurve, CountsWinsWithinTheLevelsOwnMoves) {
  WinCurve curve;
  CustomSolverResult play;
  play.levelIndex = 29;
  play.allowedMoveCount = 20;
  play.usedMoveCount = 60;
  // A loss adds to the plays that the percentage is taken of, but its 60 moves are not listed.
  curve.Add(play);
  EXPECT_EQ(curve.Line(), "level  29  ....................   0 %   of 20 moves: never won");
  play.isCleared = true;
  for (const int moves : {32, 11, 19}) {
    play.usedMoveCount = moves;
    play.score = 20'000 - moves * 500;
    curve.Add(play);
  }
  // Of four plays, only the wins in 11 and 19 moves kept within 20, hence 50 % and ten of twenty
  // marks. The win in 32 is listed but not counted, and its score of 20000 - 32 * 500 = 4000 is
  // not among the stars.
  EXPECT_EQ(curve.Line(), "level  29  ##########..........  50 %   of 20 moves: 11 19 32   stars: 10500 10500 14500");
}

}  // namespace
