#include "autoplay/sheets/GoogleSheetManager.h"

#include <gmock/gmock.h>

#include "engine/data/Files.h"
#include "tests/town/TownGame.h"

namespace {

using Cells = GoogleSheetManager::Cells;
using Grid = GoogleSheetManager::Grid;
using testing::ElementsAre;

class GoogleSheetManagerTest : public TownGame {
 protected:
  GoogleSheetManagerTest() { town.Tell("sheets", "folder", folder.Path()); }

  const TemporaryFolder folder;
  const GoogleSheetManager sheets{"document"};
};

TEST_F(GoogleSheetManagerTest, EachCommandDoesWhatItSays) {
  EXPECT_EQ(Finish(sheets.HasSheet("wave")), false);
  Finish(sheets.CreateSheet("wave"));
  EXPECT_EQ(Finish(sheets.HasSheet("wave")), true);
  EXPECT_EQ(Finish(sheets.GetFirstEmptyRow("wave")), 1);

  Finish(sheets.SetRow("wave", 1, 1, {"Level", "Ü & \"1,5\"\n+"}));
  Finish(sheets.SetRange("wave", 2, 1, {{"a", "b", "c"}, {"d", "e"}}));
  Finish(sheets.SetColumn("wave", 2, 4, {"x", "y"}));
  Finish(sheets.SetValue("wave", 5, 2, "last"));
  EXPECT_EQ(Finish(sheets.SetColor("wave", 1, 1, 2, 1, "red"))->result, "success");
  EXPECT_EQ(Finish(sheets.GetLastRow("wave")), 5);
  EXPECT_EQ(Finish(sheets.GetDataRange("wave")), (Grid{{"Level", "Ü & \"1,5\"\n+"},
                                                       {"a", "b", "c", "x"},
                                                       {"d", "e", "", "y"},
                                                       {""},
                                                       {"", "last"}}));
  EXPECT_EQ(Finish(sheets.GetRange("wave", 2, 2, 2, 2)), (Grid{{"b", "c"}, {"e", ""}}));
  EXPECT_EQ(Finish(sheets.GetRow("wave", 3, 1, 2)), (Cells{"d", "e"}));
  EXPECT_EQ(Finish(sheets.GetColumn("wave", 2, 1, 2)), (Cells{"a", "d"}));
  EXPECT_EQ(Finish(sheets.GetValue("wave", 2, 3))->value, "c");

  Finish(sheets.CreateSheetIfNotExist("wave"));
  EXPECT_EQ(Finish(sheets.GetLastRow("wave")), 5);
  Finish(sheets.CreateSheetIfNotExist("other"));
  EXPECT_EQ(Finish(sheets.GetSheetNames()), (Cells{"other", "wave"}));
  Finish(sheets.DeleteSheetIfExist("wave"));
  EXPECT_EQ(Finish(sheets.GetSheetNames()), (Cells{"other"}));
}

// Nobody takes a failure for "no" or "empty".
TEST_F(GoogleSheetManagerTest, AFailureIsNoAnswer) {
  const auto refused = Finish(sheets.CreateSheet("../../x"));
  EXPECT_EQ(refused->result, "error");
  EXPECT_THAT(refused->msg, testing::HasSubstr("../../x"));
  EXPECT_EQ(Finish(sheets.HasSheet("../../x")), std::nullopt);
  EXPECT_EQ(Finish(sheets.GetLastRow("nowhere")), std::nullopt);
  for (const char* trouble : {"half", "503"}) {
    town.MakeTrouble("sheets", town::Trouble(trouble));
    EXPECT_FALSE(Finish(sheets.SetValue("wave", 1, 1, "a")));
    EXPECT_EQ(Finish(sheets.HasSheet("wave")), std::nullopt);
    EXPECT_EQ(Finish(sheets.GetFirstEmptyRow("wave")), std::nullopt);
    EXPECT_EQ(Finish(sheets.GetDataRange("wave")), std::nullopt);
  }
}

}  // namespace
