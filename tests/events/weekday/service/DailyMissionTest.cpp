/*
 * Feeds the daily mission with counts and played levels at chosen times and checks which day they
 * are credited to. The time comes from HearTime, and ResetCollectEvent starts a day's mission; a
 * level collects hits from onBegin on and hands them over when OnLevelWon fires.
 */
#include "events/weekday/service/DailyMission.h"

#include "puzzle/control/PuzzleCtrlEventHandler.h"
#include "session/LevelWon.h"
#include "tests/rewards/PlayerTest.h"
#include "ui/screens/BadgeManager.h"

namespace {

class DailyMissionTest : public PlayerTest {
 protected:
  // The count is asked for only where a badge exists; without one there are 0 dots.
  static int Dots(const std::string& path) {
    return BadgeManager::Instance().HasBadge(BadgeType::RedDot, path)
               ? BadgeManager::Instance().GetLastNodesCount(BadgeType::RedDot, path)
               : 0;
  }
};

TEST_F(DailyMissionTest, TheWeekdaysMissionFillsUpOnce) {
  DailyMission& mission = DailyMission::Instance();
  DailyMission::FinishTutorial();
  mission.AddMissionCount(5);
  EXPECT_EQ(mission.GetCurrentMissionCount(), 0) << "nobody knows which day it is";
  HearTime({2026, 8, 19, 12});
  DailyMission::ResetCollectEvent();
  // From 9 the first 8 lead to 17, which completes the mission, and the second 8 change nothing.
  // The gap stays at the 8 that were really added.
  User().collectEventTodayMissionCount = 9;
  mission.AddMissionCount(8);
  mission.AddMissionCount(8);
  EXPECT_EQ(mission.GetCurrentMissionCount(), 17);
  EXPECT_EQ(mission.countGap, 8);
  EXPECT_EQ(Dots("dailymission"), 1);
  DailyMission::ResetCollectEvent();
  EXPECT_TRUE(DailyMission::IsMissionComplete());
  HearTime({2026, 8, 21, 0, 0, 1});
  EXPECT_FALSE(DailyMission::IsMissionComplete()) << "that was another day's";
  DailyMission::ResetCollectEvent();
  EXPECT_EQ(mission.GetCurrentMissionCount(), 0);
  EXPECT_EQ(Dots("dailymission"), 0);
}

TEST_F(DailyMissionTest, ALevelOverMidnightBringsNothingOfTheDayBefore) {
  DailyMission::Start();
  DailyMission::FinishTutorial();
  HearTime({2026, 8, 17, 23, 59});
  PuzzleCtrlEventHandler& level = PuzzleCtrlEventHandler::Current();
  level.onBegin();
  // Sixty blue blocks suit the mission of the 17th, but the level is won one second into the 18th,
  // whose mission wants rockets.
  for (int i = 0; i < 60; ++i) level.onHit({0, 0, 1, +BlockColor::BLUE});
  EXPECT_EQ(DailyMission::Instance().Collected(), 60);
  HearTime({2026, 8, 18, 0, 0, 1});
  LevelWon won{.star = 3};
  OnLevelWon()(won);
  EXPECT_EQ(DailyMission::GetCurrentMissionCount(), 0) << "they are no rockets";

  level.onBegin();
  level.onHit({+BlockType::ITEM, +BlockItem::ROW, 1, 0});
  OnLevelWon()(won);
  EXPECT_EQ(DailyMission::GetCurrentMissionCount(), 1) << "though no lobby has begun the day";
}

}  // namespace
