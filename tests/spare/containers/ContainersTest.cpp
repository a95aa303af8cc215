/*
 * Checks small containers and their edge cases: queues, a stack of fixed size, a pool, a board of
 * components, a list that survives failing visitors, helpers for lists and tables, and records of
 * several values. Where it can, a container answers trouble with a default value or Fail instead
 * of an exception.
 */
#include <gmock/gmock.h>

#include "engine/data/Json.h"
#include "spare/containers/BaseInterfaceList.h"
#include "spare/containers/Queues.h"
#include "spare/containers/SimplePool.h"
#include "spare/containers/StructureExtension.h"
#include "spare/containers/TupleRecords.h"
#include "spare/containers/WhiteBoard.h"

using namespace utility;
using testing::ElementsAre;

namespace {

using Numbers = std::vector<int>;

TEST(QueuesTest, OrderAndRoom) {
  // A positive result puts the first argument ahead. For 1 and 2 the second comparison gives 2 - 1
  // = 1, so the smaller number leaves first.
  PriorityQueue<int> greatest, least([](int a, int b) { return b - a; });
  for (int number : {3, 1, 2}) greatest.Enqueue(number), least.Enqueue(number);
  EXPECT_EQ(greatest.GetSortedList(), (Numbers{3, 2, 1}));
  // Making the sorted list has not emptied the queue.
  EXPECT_EQ(greatest.Dequeue(), 3);
  EXPECT_EQ(least.Dequeue(), 1);

  FixedSizeStack<int> stack(3);
  for (int number : {1, 2, 3, 4}) stack.Push(number);
  // There is room for three, so pushing 4 drops 1 from the bottom. Walking goes from the top down.
  EXPECT_EQ(Numbers(stack.begin(), stack.end()), (Numbers{4, 3, 2}));
  EXPECT_FALSE(stack.Contains(1));
  // The fourth Pop finds the stack empty and gives 0.
  for (int number : {4, 3, 2, 0}) EXPECT_EQ(stack.Pop(), number);
  EXPECT_EQ(FixedSizeStack<int>(0).Push(1), Fail);
}

struct Tracker : IPoolable {
  std::string events;
  void OnPrepared() override { events += 'p'; }
  void OnAbandoned() override { events += 'a'; }
};

TEST(SimplePoolTest, WhatIsLetGoOfIsUsedAgain) {
  SimplePool<Tracker> pool(2);
  // A plain pointer, to look at the tracker after the loan has ended. The pool still owns it then.
  const Tracker* used;
  {
    const auto lent = pool.Get();
    used = lent.get();
    EXPECT_EQ(used->events, "p");
  }
  // Leaving the scope gave the tracker back, which calls OnAbandoned.
  EXPECT_EQ(used->events, "pa");
  EXPECT_EQ(pool.Get().get(), used);
  pool.Reserve(1);
  EXPECT_EQ(pool.Count(), 2);
}

// Board passes itself to its base, so that Instance can be asked for by class.
class Board : public WhiteBoardBehaviour<Board> {};

TEST(WhiteBoardTest, ComponentsAreFoundByTheirClass) {
  World world;
  SceneObject& object = world.Make("board");
  const Ref<Board> board = &object.Add<Board>();
  EXPECT_EQ(Board::Instance(), board);
  world.DestroyNow(object);
  EXPECT_FALSE(Board::Instance());
}

struct Zones : BaseInterfaceList<char> {
  std::string Visit(char broken) {
    std::string seen;
    // Traverse catches what the visitor throws and returns Fail, so Visit itself does not throw.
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
  // Remove took only the first 'a' away.
  EXPECT_EQ(zones.Visit('-'), "bac");
  EXPECT_EQ(zones.status, Success);
  // The pass ends at 'a', so 'c' is not reached.
  EXPECT_EQ(zones.Visit('a'), "b");
  EXPECT_EQ(zones.status, Fail);
}

TEST(StructureExtensionTest, AddsWhatIsMissing) {
  std::vector list{1};
  // Each number is compared with the list as it has grown so far, so the second 2 is left out.
  StructureExtension::AddRangeIfNotContains(list, {2, 1, 2, 3});
  EXPECT_THAT(list, ElementsAre(1, 2, 3));
  StructureExtension::AddRangeIfNotContains(list, list);
  EXPECT_THAT(list, ElementsAre(1, 2, 3));
  EXPECT_THAT(StructureExtension::ConvertQueueToList(std::deque{3, 1}), ElementsAre(3, 1));
  EXPECT_FALSE(StructureExtension::IsSameList(list, {3, 2, 1}));
}

TEST(StructureExtensionTest, FindsTheLastInATable) {
  const std::vector<std::vector<int>> table{{1, 2}, {3, 4}};
  // Both 2 and 3 fit, and the later one wins. Without a match the result is the default 0.
  EXPECT_EQ(StructureExtension::Find2D(table, [](int number) { return number == 2 || number == 3; }), 3);
  EXPECT_EQ(StructureExtension::Find2D(table, [](int number) { return number > 4; }), 0);

  int one = 1;
  const std::vector<std::vector<int*>> gaps{{&one, nullptr}, {nullptr, nullptr}};
  // The search has to skip null entries, since this condition follows the pointer unchecked.
  EXPECT_EQ(StructureExtension::Find2D(gaps, [](const int* number) { return *number == 1; }), &one);
}

TEST(TupleRecordsTest, HoldTheirValues) {
  // Types may repeat, so the values are reached by position.
  const MultiplePoint<int, char, int, int, std::string> point{1, 'b', 3, 4, "five"};
  EXPECT_EQ(point.item2, 'b');
  EXPECT_EQ(point.item5, "five");

  using Point = DoublePoint<int, std::string>;
  EXPECT_EQ(engine::FromJsonText<Point>(engine::ToJsonText(Point{3, "x"})).item2, "x");
}

}  // namespace
