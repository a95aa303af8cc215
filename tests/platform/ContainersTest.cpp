#include <gtest/gtest.h>

#include <string>

#include "foundation/TSNResult.h"
#include "platform/BaseInterfaceList.h"
#include "platform/CircularQueue.h"

namespace {

struct Zones : BaseInterfaceList<char> {
  std::string Visit(char broken) {
    std::string seen;
    status = Traverse([&](char zone) {
      if (zone == broken) throw std::runtime_error("broken");
      seen += zone;
    });
    return seen;
  }
  int status = 0;
};

TEST(BaseInterfaceListTest, AFailureEndsThePass) {
  Zones zones;
  for (char zone : {'a', 'b', 'a', 'c'}) zones.Add(zone);
  zones.Remove('a');
  EXPECT_EQ(zones.Visit('-'), "bac");
  EXPECT_EQ(zones.status, Success);
  EXPECT_EQ(zones.Visit('a'), "b");
  EXPECT_EQ(zones.status, Fail);
}

TEST(CircularQueueTest, KeepsTheNewest) {
  CircularQueue<int> queue(3);
  for (int i = 1; i <= 4; ++i) queue.Add(i);
  EXPECT_EQ(queue, (std::vector{2, 3, 4}));
  queue.MaxCount = 1;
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
