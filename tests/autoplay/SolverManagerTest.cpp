/*
 * Drives the solver's run without any game: one object plays both the level handler and the sheet
 * and notes what it is asked. PlayAll starts a run and reports each play as finished until the run
 * ends, then returns the notes as one text such as "1.1 1.2 stop", level before play number. The
 * tests compare these texts, and the noted rows, for different settings.
 */
#include "autoplay/SolverManager.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "autoplay/CustomSolverResult.h"
#include "utilities/Collections.h"

using testing::ElementsAre;

namespace {

// Notes what a run asks of its two neighbours, and what they write down.
struct Notes final : ISolverHandler, ISolverSheet {
  std::vector<std::string> calls, rows;

  int GetLastLevelIndex() override { return 7; }
  // Levels above 7 are refused, which is how 900 in the lists below stands for a level that does
  // not exist.
  bool StartLevel(int level) override { return level <= 7; }
  void StartSolver() override {
    const SolverManager& run = SolverManager::Instance();
    calls.push_back(fmt::format("{}.{}", run.CurrentLevelIndex(), run.CurrentPlayNumber()));
  }
  void StopSolver() override { calls.push_back("stop"); }
  std::string GetGoogleSheetId() override { return "document"; }

  void Create(const std::string& name, Row) override { rows.push_back(name); }
  void SetRow(int row, int, Row result) override { rows.push_back(fmt::format("{}:{}", row, result->LevelIndex())); }
  void SetRange(int row, int column, std::vector<Row> results) override {
    rows.push_back(fmt::format("{} rows", results.size()));
    // Notes the rows of a block singly too, so that "2 rows" is followed by the number and level
    // of each.
    for (const Row& result : results) SetRow(row++, column, result);
  }
};

class SolverManagerTest : public testing::Test {
 protected:
  SolverManagerTest() {
    run.SetSolverHandler(notes);
    // The run asks for a sheet by document; each time it gets the same notes, so rows of several
    // runs gather in one list.
    run.makeSheet = [this](const std::string&) { return notes; };
  }

  void Finish(bool isWon) {
    const auto result = std::make_shared<CustomSolverResult>();
    result->levelIndex = run.CurrentLevelIndex();
    run.OnLevelFinished(isWon, result);
    // The run goes on to its next play in a later frame, not within OnLevelFinished, so a step is
    // needed.
    world.Step(0.1);
  }
  std::string PlayAll(const SolverSetting& setting, bool isWon = false) {
    notes->calls.clear();
    run.StartSolver(setting);
    while (run.IsActive()) Finish(isWon);
    return utility::Join(notes->calls, " ");
  }

  World world;
  SolverManager& run = SolverManager::Instance();
  const std::shared_ptr<Notes> notes = std::make_shared<Notes>();
};

TEST_F(SolverManagerTest, TakesLevelsInTheirOrder) {
  // An open end reaches to 7 and an open start begins at 1. "4-3" is a range of 3 - 4 + 1 = 0
  // levels and stops at once, but "5-2" would have -2, and such a run never begins, so it has no
  // stop either. A level named twice in a row counts its plays on, 2.1 and 2.2.
  const std::pair<const char*, const char*> lists[]{{"1-3,7", "1.1 2.1 3.1 7.1 stop"},
                                                    {"5-", "5.1 6.1 7.1 stop"},
                                                    {"-3", "1.1 2.1 3.1 stop"},
                                                    {"x, 4", "4.1 stop"},
                                                    {"3-3", "3.1 stop"},
                                                    {"4-3", "stop"},
                                                    {"", "stop"},
                                                    {"5-2", ""},
                                                    {"2,2,900,x,1", "2.1 2.2 1.1 stop"}};
  for (const auto& [levels, played] : lists) EXPECT_EQ(PlayAll({.levels = levels}), played) << levels;
}

TEST_F(SolverManagerTest, PlaysEachLevelAsOftenAsWanted) {
  EXPECT_EQ(PlayAll({.levels = "1,2", .playCount = 2}), "1.1 1.2 2.1 2.2 stop");
  // A play count of 0 still plays each level once.
  EXPECT_EQ(PlayAll({.levels = "1,2", .playCount = 0}), "1.1 2.1 stop");
  // A win ends the plays of a level early; in the next line, where nothing is won, all three are
  // used.
  EXPECT_EQ(PlayAll({.levels = "1,2", .advanceAfterWinning = true, .playCount = 3}, true), "1.1 2.1 stop");
  EXPECT_EQ(PlayAll({.levels = "1", .advanceAfterWinning = true, .playCount = 3}, false), "1.1 1.2 1.3 stop");

  // Nine are wanted but only seven exist, so each comes once, in whatever order.
  PlayAll({.levels = "1-7", .randomMode = true, .randomModeCount = 9});
  std::vector<int> levels = run.Levels();
  std::ranges::sort(levels);
  EXPECT_THAT(levels, ElementsAre(1, 2, 3, 4, 5, 6, 7));
  PlayAll({.levels = "1-7", .randomMode = true, .randomModeCount = 2});
  EXPECT_EQ(run.TotalLevelCount(), 2);
}

TEST_F(SolverManagerTest, HandsOnARowForEachPlay) {
  PlayAll({.sheetName = "tab", .levels = "3,5", .playCount = 2});
  // Plays begin at row 2, and each takes the next row whatever its level: two plays of level 3,
  // then two of level 5.
  EXPECT_THAT(notes->rows, ElementsAre("tab", "2:3", "3:3", "4:5", "5:5"));

  // As blocks of two levels; a level that is missing at the end keeps no rows back.
  notes->rows.clear();
  run.sendLogLevelCount = 2;
  PlayAll({.sheetName = "tab", .levels = "1,2,3,900"});
  // Levels 1 and 2 fill a block. Level 3 waits for a partner, but 900 cannot be played, so its row
  // goes out alone at the end.
  EXPECT_THAT(notes->rows, ElementsAre("tab", "2 rows", "2:1", "3:2", "1 rows", "4:3"));

  notes->rows.clear();
  // A name of blanks means no sheet at all.
  PlayAll({.sheetName = " ", .levels = "1"});
  EXPECT_THAT(notes->rows, ElementsAre());
}

TEST_F(SolverManagerTest, ARunThatWasStoppedHasNoMoreToSay) {
  run.StartSolver({.sheetName = "first", .levels = "1-7"});
  // This result is written down at once, but the next level waits for a frame. The stop comes
  // before that frame, and the second result comes after the stop, so it leaves no row.
  run.OnLevelFinished(true, std::make_shared<CustomSolverResult>());
  run.StopSolver();
  run.OnLevelFinished(true, std::make_shared<CustomSolverResult>());
  run.StartSolver({.sheetName = "second", .levels = "4,5"});
  world.Step(0.1);  // in which the first run would have gone on
  // Level 2 never starts, and level 4 starts only once. The row says level 0 because the results
  // carry no level of their own.
  EXPECT_THAT(notes->calls, ElementsAre("1.1", "stop", "4.1"));
  EXPECT_THAT(notes->rows, ElementsAre("first", "2:0", "second"));
}

}  // namespace
