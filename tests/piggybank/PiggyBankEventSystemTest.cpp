/*
 * Checks when the piggy bank opens, how it fills with stars, when its popup shows by itself and
 * how its weeks are named. The bank's state is static, so the first test is one long story whose
 * steps build on each other.
 */
#include "piggybank/PiggyBankEventSystem.h"

#include "session/Director.h"
#include "session/RewardSources.h"
#include "tests/rewards/PlayerTest.h"

namespace {

using engine::Date;

using PiggyBankEventSystemTest = PlayerTest;

TEST_F(PiggyBankEventSystemTest, ThePiggyBankGrowsWithNewStars) {
  using Bank = PiggyBankEventSystem;
  Win(10);
  EXPECT_FALSE(Bank::IsOpenEvent());
  Win(11);
  EXPECT_TRUE(Bank::IsOpenEvent());
  // The stars are worth 10, 30 and 50 in all, and a reward is the difference: 50 - 10 = 40 from
  // one to three. The flag adds 20, and fewer stars give a negative number.
  EXPECT_EQ(Bank::GetRewardCoin(0, 1, false), 10);
  EXPECT_EQ(Bank::GetRewardCoin(1, 3, false), 40);
  EXPECT_EQ(Bank::GetRewardCoin(0, 3, true), 70);
  EXPECT_EQ(Bank::GetRewardCoin(3, 2, false), -20);

  Bank::GainPiggyBankCoin(649);
  EXPECT_FALSE(Bank::IsAutoShowPopup());
  // The first coin makes 650 and reaches a step; the 2000 run past the top, where the bank stops
  // at FullCoin.
  for (const int more : {1, 2000}) {
    Bank::GainPiggyBankCoin(more);
    EXPECT_TRUE(Bank::IsAutoShowPopup()) << Bank::GetPiggyBankSprite();
    Bank::MarkSteps();
    EXPECT_FALSE(Bank::IsAutoShowPopup());
  }
  EXPECT_EQ(Bank::GetCurrentPiggyBankCoin(), Bank::FullCoin);

  RewardSources::Current().isGoodCustomer = [] { return true; };
  Director::Instance().TodaySessionCount = 2;
  EXPECT_TRUE(Bank::IsAutoShowPopup()) << "full, and the day's second run";
  EXPECT_FALSE(Bank::IsAutoShowPopup()) << "once a day";
  Bank::ResetPiggyBankCoin();
  EXPECT_EQ(Bank::GetPiggyBankSprite(), "img_piggy_01");
}

// The first of August 2026 is a Saturday, the first of November a Sunday.
TEST_F(PiggyBankEventSystemTest, ThePiggyBanksWeeksBeginOnSunday) {
  // The week number rises each Sunday, so a month that begins on Saturday has a first week of one
  // day.
  for (const auto& [month, day, week] :
       {std::array{8, 1, 1}, {8, 2, 2}, {8, 8, 2}, {8, 9, 3}, {11, 7, 1}, {11, 8, 2}}) {
    world.clock.SetUtc(Date(2026, month, day, 12).ToUtc().ticks);
    EXPECT_EQ(PiggyBankEventSystem::GetWeeksInfo(), fmt::format("2026/{}/weeks{}", month, week)) << day;
  }
}

}  // namespace
