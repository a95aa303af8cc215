/*
 * Stores a day and a count, lets Director count one more run, and compares both the number in
 * memory and the text written back.
 */
#include "session/Director.h"

#include <gtest/gtest.h>

#include "engine/data/Preferences.h"
#include "time/ServerTime.h"

namespace {

TEST(Director, CountsTheRunsOfADay) {
  World world;
  const std::string today = ServerTime::LocalNow().Text("yyyy-MM-dd");
  const struct {
    std::string stored;
    // Only a readable count of today goes on, from 3 to 4. Another day, no count or a word in its
    // place starts again at 1.
    int count;
  } cases[] = {{"", 1}, {today + "|3", 4}, {"2001-01-01|8", 1}, {today, 1}, {today + "|many", 1}};
  for (const auto& [stored, count] : cases) {
    engine::Preferences::SetText("SessionCountInfo", stored);
    Director::Instance().SetTodaySessionCount();
    EXPECT_EQ(Director::Instance().TodaySessionCount, count) << stored;
    EXPECT_EQ(engine::Preferences::GetText("SessionCountInfo"), today + "|" + std::to_string(count));
  }
}

}  // namespace
