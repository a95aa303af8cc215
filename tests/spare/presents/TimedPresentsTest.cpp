/*
 * Sets the clock to chosen moments and checks which presents are on offer then. The starter pack
 * opens with a level and runs out by itself, while hot time depends on the day and hour and gives
 * its reward once.
 */
#include "spare/presents/HotTimeSystem.h"
#include "spare/presents/SpecialEvent.h"
#include "tests/rewards/PlayerTest.h"
#include "time/TimerTypeImpl.h"

using engine::Date;
using TimedPresentsTest = PlayerTest;

TEST_F(TimedPresentsTest, TheStarterPackIsThereForTwoDays) {
  // Index 10 is the eleventh level, as the list starts at 0. Unlocking it makes the pack active.
  Data::LevelRecord& eleventh = Root::Data().levelData[10].record();
  eleventh.locked = true;
  EXPECT_FALSE(SpecialEvent::IsActiveStarterPack());
  eleventh.locked = false;
  EXPECT_TRUE(SpecialEvent::IsActiveStarterPack());
  // The two days are tested from both sides: at 47 hours the pack is there, at 47 + 2 = 49 it is
  // gone.
  const Date later = Date::UtcNow().AddHours(47);
  world.clock.SetUtc(later.ticks);
  EXPECT_TRUE(SpecialEvent::IsActiveStarterPack());
  world.clock.SetUtc(later.AddHours(2).ticks);
  EXPECT_FALSE(SpecialEvent::IsActiveStarterPack());
}

TEST_F(TimedPresentsTest, HotTimeGivesOnceAnHour) {
  const auto left = [](const TimerType& timer) {
    return (TimerManager::Instance().GetEndTime(timer) - ServerTime::Now()).TotalMinutes();
  };
  EXPECT_FALSE(HotTimeSystem::GetCurrentHotTime()) << "nobody knows the time";
  HearTime({2026, 8, 16, 18, 59, 40});
  // Seconds left in the hour: from 18:59:40 to 19:00 there are 20.
  EXPECT_NEAR(HotTimeSystem::GetHotTime().value(), 20, 5);
  EXPECT_EQ(HotTimeSystem::ReceiveReward(), HotTimeRewardType::InfiniteHeart30m);
  EXPECT_EQ(HotTimeSystem::ReceiveReward(), HotTimeRewardType::None);
  EXPECT_NEAR(left(TimerTypeImpl::InfiniteHeart), 30, 0.1);
  HearTime({2026, 8, 17, 18});
  EXPECT_EQ(HotTimeSystem::ReceiveReward(), HotTimeRewardType::InfiniteBoosterRocket);
  EXPECT_NEAR(left(TimerTypeImpl::InfiniteColRow), 15, 0.1);
  HearTime({2026, 8, 17, 19});
  EXPECT_EQ(HotTimeSystem::GetCurrentReward(), HotTimeRewardType::None);
}
