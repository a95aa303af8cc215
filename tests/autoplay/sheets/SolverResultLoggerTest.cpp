/*
 * Drives the sheet logger and the play log against a simulated town, whose "sheets" host keeps
 * each tab as a file in a temporary folder. A test hands over rows, waits until the file or the
 * logger's Problem() shows the outcome, and compares. Trouble set on the town makes its host fail
 * for as long as it stands, so a test must wait for the requests it is meant to hit before it
 * changes the trouble.
 */
#include "autoplay/sheets/SolverResultLogger.h"

#include <gmock/gmock.h>

#include "autoplay/sheets/SolverWebRequest.h"
#include "engine/data/Files.h"
#include "tests/town/TownGame.h"

namespace {

struct Cells final : IBaseSheetData {
  explicit Cells(std::vector<std::string> cells) : cells(std::move(cells)) {}
  std::vector<std::string> GetValue() const override { return cells; }
  std::vector<std::string> cells;
};
std::shared_ptr<Cells> Row(std::vector<std::string> cells) { return std::make_shared<Cells>(std::move(cells)); }

class SolverResultLoggerTest : public TownGame {
 protected:
  SolverResultLoggerTest() { town.Tell("sheets", "folder", folder.Path()); }

  // Gives "none" where nothing can be read, so an unwritten tab differs from an empty one and a
  // wait just goes on.
  std::string Tab() const { return engine::Files::Read(folder / "wave.csv").value_or("none"); }

  const TemporaryFolder folder;
};

TEST_F(SolverResultLoggerTest, RowsStandBelowThoseOfEarlierRuns) {
  const std::string rows = "1,yes\n2,no\n3,yes\n";
  // The second pass names the same rows 2 to 4 again, yet its rows must land below the first
  // three, under a single title.
  for (const std::string& all : {rows, rows + rows}) {
    SolverResultLogger logger("document");
    logger.Create("wave", Row({"Level", "Won"}));
    logger.SetRow(2, 1, Row({"1", "yes"}));  // before the tab is ready
    // The last row has a cell more than the title; the expected text ends at "3,yes", so "more" is
    // dropped.
    logger.SetRange(3, 1, {Row({"2", "no"}), Row({"3", "yes", "more"})});
    WaitFor([&] { return Tab() == "Level,Won\n" + all; });
    EXPECT_EQ(logger.Problem(), "");
  }
}

TEST_F(SolverResultLoggerTest, ARowThatFailsLeavesItsPlaceEmpty) {
  SolverResultLogger logger("document");
  logger.Create("wave", nullptr);
  for (int row = 2; row < 7; ++row) {
    const std::size_t asked = town.Lines().size();
    logger.SetRow(row, 1, Row({std::to_string(row)}));
    // The first row waits for three new lines in the town's log, later ones for one. The trouble
    // set after row 3 thus hits row 4 alone, and an empty line stands between 3 and 5.
    WaitFor([&] { return town.Lines().size() > asked + (row == 2 ? 2 : 0); });
    town.MakeTrouble("sheets", town::Trouble(row == 3 ? "503" : "none"));
  }
  WaitFor([&] { return Tab() == "\n2\n3\n\n5\n6\n"; });
  EXPECT_THAT(logger.Problem(), testing::HasSubstr("1. status 503"));
}

// Yesterday's rows stay when nobody knows how far they reach.
TEST_F(SolverResultLoggerTest, WritesNothingWhereItCannotAsk) {
  engine::Files::Write(folder / "wave.csv", "Level\n7\n");
  town.MakeTrouble("sheets", town::Trouble("half"));
  SolverResultLogger logger("document");
  logger.Create("wave", Row({"Title"}));
  WaitFor([&] { return !logger.Problem().empty(); });
  town.MakeTrouble("sheets", town::Trouble());
  logger.SetRow(2, 1, Row({"1"}));
  // A write that must not happen cannot be waited for, so it gets some time to show itself.
  Run(1);
  EXPECT_EQ(Tab(), "Level\n7\n");

  SolverResultLogger outside("document");
  outside.Create("../../x", nullptr);
  outside.SetRow(2, 1, Row({"1"}));
  WaitFor([&] { return !outside.Problem().empty(); });
  EXPECT_THAT(outside.Problem(), testing::HasSubstr("../../x"));
  EXPECT_THAT(SolverResultLogger("").Problem(), testing::HasSubstr("settings"));
  SolverResultLogger nameless("document");
  nameless.Create(" ", nullptr);
  EXPECT_THAT(nameless.Problem(), testing::HasSubstr("no name"));
}

TEST_F(SolverResultLoggerTest, ALogHostHearsEveryPlayAsItWas) {
  for (int level = 1; level <= 9; ++level)
    SolverWebRequest::SendLog({.runGroup = "a&b=c d",
                               .levelIndex = level,
                               .executionTime = 62.5,
                               .endResult = "CLEAR",
                               .initialMoveCount = 20,
                               .usedMoveCount = 17,
                               .values = {"x&y", "#"}});
  Finish(SolverWebRequest::Finish(10));
  ASSERT_EQ(town.Lines().size(), 9U);
  // 62.5 seconds arrive as 00:01:02.5, and "a&b=c d" comes through in one piece although & and =
  // divide a query.
  EXPECT_THAT(town.Lines(), testing::Contains("plays GET /log.xlg 200 a&b=c d 9 CLEAR 17 20 00:01:02.5000000 x&y #"));
}

}  // namespace
