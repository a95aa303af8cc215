/*
 * Checks when a cached value is asked for anew: after its hour, after a reservation, after a
 * failure or when the clock was set back. The source answers with a running count, so the number
 * returned tells which question it came from.
 */
#include "ranking/TimerCache.h"

#include <gtest/gtest.h>

namespace {

class TimerCacheTest : public testing::Test {
 public:
  using LivesLong = void;

 protected:
  // Answers after a second, with how often it was asked; not at all for 0.
  Task<std::shared_ptr<const int>> Answer() {
    // Counted before the wait, so questions that fail later count too.
    const int answer = ++asked;
    co_await Seconds(1);
    co_return isGood ? std::make_shared<const int>(answer) : nullptr;
  }

  // Returns 0 while the cache has no value at all.
  int Get() {
    Task<bool> refreshed = cache.Refresh();
    while (!refreshed.IsDone()) world.Step(0.25);
    return cache.Value() ? *cache.Value() : 0;
  }
  void Wait(double seconds) { world.Step(seconds); }

  World world;
  int asked = 0;
  bool isGood = true;
  TimerCache<int> cache{engine::TimeSpan::OfHours(1), [this] { return Answer(); }};
};

TEST_F(TimerCacheTest, AsksWhenItIsDue) {
  EXPECT_EQ(Get(), 1);
  EXPECT_EQ(Get(), 1);
  Wait(3601);
  EXPECT_EQ(Get(), 2);
  cache.Reserve();
  EXPECT_EQ(Get(), 3);
  // The clock goes back a week, so the last answer lies in the future; it must not count as fresh
  // until then.
  world.clock.SetUtc(world.clock.Utc() - 7 * 86400 * engine::ticksPerSecond);
  EXPECT_EQ(Get(), 4);
}

TEST_F(TimerCacheTest, OneQuestionAtATimeAndAReservationMeanwhileCounts) {
  const Task<bool> first = cache.Refresh(), second = cache.Refresh();
  // Reserved while the first question is out. Its answer must not use up the reservation, so the
  // next Get asks again.
  cache.Reserve();
  while (!first.IsDone() || !second.IsDone()) Wait(0.25);
  EXPECT_EQ(asked, 1);
  EXPECT_EQ(Get(), 2);
}

TEST_F(TimerCacheTest, AFailureKeepsTheLastAnswerAndIsTriedAgain) {
  EXPECT_EQ(Get(), 1);
  cache.Reserve();
  isGood = false;
  EXPECT_EQ(Get(), 1);
  EXPECT_TRUE(cache.HasFailed());
  isGood = true;
  // The failed question was number 2, so the next good answer is 3.
  EXPECT_EQ(Get(), 3);
  EXPECT_FALSE(cache.HasFailed());
}

}  // namespace
