/*
 * Opens the popup once without seasons and once with one, and reads the words it shows.
 */
#include "spare/screens/HallOfFamePopup.h"
#include "spare/screens/SpareClasses.h"
#include "tests/LobbyTest.h"

namespace {

class HallOfFameTest : public LobbyTest {};

TEST_F(HallOfFameTest, ShowsTheBestOfEachSeason) {
  RegisterSpare();
  OpenAfter(12);
  Ask(HallOfFameQuestion{});
  Run(0.5);
  EXPECT_TRUE(Find("Nobody")->IsActive());
  // The popup is closed before the data changes, so the second question opens it anew.
  Stack().RequestPopTopUI();
  Run(0.5);
  const InfoDictionary ann{{{"userName", "Ann"}}, {{"starCount", 88}, {"lastLevel", 30}, {"silverMedal", 2}}};
  // The id carries the season's start in milliseconds, 1 January 2024 in UTC, hence "Jan - Mar
  // 2024". The second and third places are empty, so Silver shows no level.
  LeaderboardManager::Instance().info.individualHallOfFameInfo = {{"s_1704067200000", ann, {}, {}}};
  Ask(HallOfFameQuestion{});
  Run(0.5);
  EXPECT_EQ(Words("Period"), "Jan - Mar 2024");
  EXPECT_EQ(TextIn("Gold", "Level")->GetText(), "Level 30");
  EXPECT_EQ(TextIn("Gold", "Medals")->GetText(), "<sprite=medal_silver>2 ");
  EXPECT_EQ(TextIn("Silver", "Level")->GetText(), "");
  EXPECT_TRUE(Find("Line")->IsActive());
}

}  // namespace
