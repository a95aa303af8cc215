/*
 * Sends each sheet command to a pretend server that keeps its sheets in a temporary folder, and
 * reads the cells back through the same manager. Ask is for commands that must succeed and returns
 * their data; where a failure is wanted, the tests look at the result of Finish directly.
 */
#include "autoplay/sheets/GoogleSheetManager.h"

#include <gmock/gmock.h>

#include "tests/town/TownGame.h"

namespace {

using Cells = GoogleSheetManager::Cells;
using Grid = GoogleSheetManager::Grid;

class GoogleSheetManagerTest : public TownGame {
 protected:
  GoogleSheetManagerTest() { town.Tell("sheets", "folder", folder.Path()); }

  template <class T>
  T Ask(Task<TSNResult<T>> question) {
    const TSNResult<T> answer = Finish(std::move(question));
    EXPECT_FALSE(answer.HasError()) << answer.Message;
    return answer.Data;
  }

  const TemporaryFolder folder;
  const GoogleSheetManager sheets{"document"};
};

TEST_F(GoogleSheetManagerTest, EachCommandDoesWhatItSays) {
  EXPECT_FALSE(Ask(sheets.HasSheet("wave")));
  Ask(sheets.CreateSheet("wave"));
  EXPECT_TRUE(Ask(sheets.HasSheet("wave")));
  EXPECT_EQ(Ask(sheets.GetFirstEmptyRow("wave")), 1);

  // Rows and columns count from 1. The letters, quotes, comma, line break and plus are those that
  // an address or a table file would change if they were not encoded.
  Ask(sheets.SetRow("wave", 1, 1, {"Level", "Ü & \"1,5\"\n+"}));
  Ask(sheets.SetRange("wave", 2, 1, {{"a", "b", "c"}, {"d", "e"}}));
  // Starts at row 2 in column 4, so "x" lands behind "c", while "y" lands one cell beyond "e".
  Ask(sheets.SetColumn("wave", 2, 4, {"x", "y"}));
  Ask(sheets.SetValue("wave", 5, 2, "last"));
  Ask(sheets.SetColor("wave", 1, 1, 2, 1, "red"));
  EXPECT_EQ(Ask(sheets.GetLastRow("wave")), 5);
  // Each row is only as long as its last filled cell: the gap before "y" is an empty text, and row
  // 4, never written, has a single empty cell. The colour leaves no trace.
  EXPECT_EQ(Ask(sheets.GetDataRange("wave")),
            (Grid{{"Level", "Ü & \"1,5\"\n+"}, {"a", "b", "c", "x"}, {"d", "e", "", "y"}, {""}, {"", "last"}}));
  // The numbers are first row, first column, then how many rows and columns.
  EXPECT_EQ(Ask(sheets.GetRange("wave", 2, 2, 2, 2)), (Grid{{"b", "c"}, {"e", ""}}));
  EXPECT_EQ(Ask(sheets.GetRow("wave", 3, 1, 2)), (Cells{"d", "e"}));
  EXPECT_EQ(Ask(sheets.GetColumn("wave", 2, 1, 2)), (Cells{"a", "d"}));
  EXPECT_EQ(Ask(sheets.GetValue("wave", 2, 3)).value, "c");

  // The sheet is there, so nothing may be emptied: the last row is still 5.
  Ask(sheets.CreateSheetIfNotExist("wave"));
  EXPECT_EQ(Ask(sheets.GetLastRow("wave")), 5);
  Ask(sheets.CreateSheetIfNotExist("other"));
  EXPECT_EQ(Ask(sheets.GetSheetNames()), (Cells{"other", "wave"}));
  Ask(sheets.DeleteSheetIfExist("wave"));
  EXPECT_EQ(Ask(sheets.GetSheetNames()), (Cells{"other"}));
}

// Nobody takes a failure for "no" or "empty".
TEST_F(GoogleSheetManagerTest, AFailureSaysWhy) {
  // The name would lead out of the folder, and each message has to repeat it.
  for (const std::string& why :
       {Finish(sheets.CreateSheet("../../x")).Message, Finish(sheets.HasSheet("../../x")).Message,
        Finish(sheets.GetLastRow("../../x")).Message})
    EXPECT_THAT(why, testing::HasSubstr("../../x"));
  // Under either trouble, a question must come back as an error, not as false, row 1 or an empty
  // grid.
  for (const char* trouble : {"half", "503"}) {
    town.MakeTrouble("sheets", town::Trouble(trouble));
    EXPECT_TRUE(Finish(sheets.SetValue("wave", 1, 1, "a")).HasError());
    EXPECT_TRUE(Finish(sheets.HasSheet("wave")).HasError());
    EXPECT_TRUE(Finish(sheets.GetFirstEmptyRow("wave")).HasError());
    EXPECT_TRUE(Finish(sheets.GetDataRange("wave")).HasError());
  }
}

}  // namespace
