/*
 * Checks a queue that drops its oldest entries and a result that stays failed when its type
 * changes.
 */
#include <gtest/gtest.h>

#include <string>

#include "foundation/TSNResult.h"
#include "platform/CircularQueue.h"

namespace {

TEST(CircularQueueTest, KeepsTheNewest) {
  CircularQueue<int> queue(3);
  for (int i = 1; i <= 4; ++i) queue.Add(i);
  EXPECT_EQ(queue, (std::vector{2, 3, 4}));
  queue.MaxCount = 1;
  // Add drops one entry only, giving {3, 4, 5}; Pop takes the newest and leaves two.
  queue.Add(5);
  EXPECT_EQ(queue.Pop(), 5);
  EXPECT_EQ(queue.size(), 2u);
  EXPECT_EQ(CircularQueue<int>(1).Pop(), 0);
}

TEST(TSNResultTest, CarriesItsOutcomeOn) {
  const TSNResult<int> five(5);
  EXPECT_FALSE(five.HasError());
  const TSNResult<> plain = TSNResult<int>::Failure().ChangeType(std::string("x"));
  EXPECT_TRUE(plain.HasError());
}

}  // namespace
