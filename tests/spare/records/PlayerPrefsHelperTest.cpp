/*
 * Checks how flags and JSON lists are read back, starting from emptied preferences.
 */
#include "spare/records/PlayerPrefsHelper.h"

#include <gtest/gtest.h>

using namespace utility;

TEST(PlayerPrefsHelperTest, TakesOnlyOneForTrue) {
  engine::Preferences::DeleteAll();
  EXPECT_TRUE(PlayerPrefsHelper::GetBool("flag", true));
  PlayerPrefsHelper::SetInt("flag", 2);
  // The default serves a missing key only: a stored 2 is false, even with true as the default.
  EXPECT_FALSE(PlayerPrefsHelper::GetBool("flag", true));
  PlayerPrefsHelper::SetBool("flag", true);
  EXPECT_TRUE(PlayerPrefsHelper::GetBool("flag"));

  PlayerPrefsHelper::SaveJson("list", std::vector{1, 2});
  EXPECT_EQ(PlayerPrefsHelper::LoadJson<std::vector<int>>("list"), (std::vector{1, 2}));
  PlayerPrefsHelper::SetString("list", "[1,");
  // Broken JSON gives an empty list, not an exception.
  EXPECT_TRUE(PlayerPrefsHelper::LoadJson<std::vector<int>>("list").empty());
}
