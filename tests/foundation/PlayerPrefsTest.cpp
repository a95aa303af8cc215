/*
 * Stores dates, texts and JSON lists in the preferences and reads them back, also through another
 * wrapper on the same key.
 */
#include "foundation/PlayerPrefs.h"

#include <gtest/gtest.h>

#include <vector>

using engine::Date;

TEST(PlayerPrefsTest, ValuesComeBack) {
  engine::Preferences::DeleteAll();
  const DateTimePlayerPrefs date("date", Date(2000, 1, 1));
  EXPECT_EQ(date.Get(), Date(2000, 1, 1));
  date.Set(Date(2026, 12, 3, 14, 5, 9, 500));
  // The text form ends at seconds, so the 500 milliseconds are lost.
  EXPECT_EQ(date.Get(), Date(2026, 12, 3, 14, 5, 9));
  EXPECT_EQ(StringPlayerPrefs("date").Get(), "12/03/2026 14:05:09");
  StringPlayerPrefs("date").Set("2026-12-04 01:02:03");
  EXPECT_EQ(date.Get(), Date(2026, 12, 4, 1, 2, 3));

  using List = std::vector<int>;
  JsonPlayerPrefs<List> list("list");
  EXPECT_EQ(list.Get({7}), List{7});
  StringPlayerPrefs("list").Set("[1,");
  EXPECT_EQ(list.Get({7}), List{7});
  list.Set({1, 2});
  EXPECT_EQ(JsonPlayerPrefs<List>("list").Get(), (List{1, 2}));
  // The damaged text was kept under a key of its own when Set replaced it.
  EXPECT_EQ(StringPlayerPrefs("list.unreadable-1").Get(), "[1,");
}
