/*
 * Sets up a number of lives and a start time, lets the heart system catch up with the clock, and
 * reads its count and countdown as one text. A life takes 30 minutes to come back, up to five, and
 * a saved start time of 0 means that none is on its way. Begin writes the player's record first,
 * because the system settles the elapsed time once it is in the world.
 */
#include "lives/HeartSystem.h"

#include "tests/rewards/PlayerTest.h"
#include "time/TimerTypeImpl.h"
#include "wallet/Items.h"

namespace {

constexpr std::int64_t minute = 60'000;

class HeartSystemTest : public PlayerTest {
 protected:
  // So many lives, the next one begun so many minutes ago.
  void Begin(int lives, int minutes) {
    Own(Item::Lives, lives);
    // Zero stays zero here instead of becoming the present time, which would mean a life that has
    // just begun.
    User().newSaveHeartTime = minutes == 0 ? 0 : Now() - minutes * minute;
    world.Make("lives").Add<HeartSystem>();
    Run(1);
  }
  std::string Shown() { return HeartSystem::GetHeartCount() + " " + HeartSystem::GetHeartTime(); }
  std::int64_t Now() { return ServerTime::Now().UnixMilliseconds(); }
};

TEST_F(HeartSystemTest, LivesComeBackByTheClock) {
  int charged = 0;
  HeartSystem::heartChargedCallback().Add([&](int count) { charged += count; });
  Begin(1, 95);
  // 95 minutes are three lives and 5 minutes, so 1 + 3 = 4 and 25:00 are left, less the second
  // that Begin runs.
  EXPECT_EQ(Shown(), "4 24:59");
  EXPECT_EQ(charged, 3);
  world.clock.Advance(25 * 60);
  Run(0.1);
  EXPECT_EQ(Shown(), "5 Full");
  EXPECT_EQ(User().newSaveHeartTime, 0);
  Wallet::Use(Item::Lives, 1);
  Run(0.1);
  EXPECT_EQ(Shown(), "4 29:59");
  User().newSaveHeartTime = Now() + 3 * 24 * 60 * minute;  // begun by a device that was three days ahead
  Run(0.1);
  // A start in the future would give a wait of more than three days; it is taken as begun now.
  EXPECT_EQ(Shown(), "4 29:59");
}

TEST_F(HeartSystemTest, MoreThanFiveStay) {
  Begin(7, 300);
  // 300 minutes would be worth ten lives, yet above five none is added, none is taken away, and
  // the start time is cleared.
  EXPECT_EQ(Shown(), "7 Full");
  EXPECT_EQ(User().newSaveHeartTime, 0);
}

TEST_F(HeartSystemTest, ALevelThatWasLeftOpenCostsOneOnce) {
  Data::GameDataRecord& game = Root::Data().gamedata.record();
  game.isPlaying = true;
  game.carrotLevel = 2;
  User().newSavePlayHeartTime = Now() - 20 * minute;
  Begin(5, 0);
  // The lost life counts from when the level was begun, 20 minutes ago, so 10 minutes less one
  // second remain.
  EXPECT_EQ(Shown(), "4 09:59");
  EXPECT_EQ(game.carrotLevel, 0);
  world.Destroy(HeartSystem::Instance()->Object());
  Run(0.1);
  Begin(4, 20);
  EXPECT_EQ(Wallet::GetItemCount(Item::Lives), 4);
}

TEST_F(HeartSystemTest, AreNeitherCountedNorMissingWhileTheyAreInfinite) {
  Begin(2, 1);
  TimerManager::Instance().AddTimer(TimerTypeImpl::InfiniteHeart, 120);
  EXPECT_EQ(Shown(), "-- 02:00:00");
  EXPECT_EQ(User().timers->size(), 1u);
}

TEST_F(HeartSystemTest, TellsWhenAllAreBack) {
  Begin(3, 18);
  const engine::TimeSpan left = HeartSystem::GetHeartFullTime() - engine::Date::Now();
  // Two lives are missing: 2 * 30 - 18 = 42 minutes. The tolerance of six seconds covers the
  // second that Begin has run.
  EXPECT_NEAR(left.TotalMinutes(), 42, 0.1);
  Root::Data().gamedata.record().isPlaying = true;
  EXPECT_FALSE(HeartSystem::IsAlarmMax());
}

}  // namespace
