/*
 * Pins down the edge cases of small generic helpers: lists without doubles, searches, tests for
 * null, choosing by size, calls that may fail, and records with numbered items. Several answer
 * with a default value when there is nothing to find, so a caller can't tell that from a real 0.
 */
#include <gmock/gmock.h>

#include <memory>

#include "engine/data/Json.h"
#include "utilities/MobileInspectorExtension.h"
#include "utilities/StructureExtension.h"
#include "utilities/TupleRecords.h"
#include "utilities/UniversalUtility.h"

using testing::ElementsAre;

namespace {

TEST(StructureExtensionTest, AddsWhatIsMissing) {
  std::vector list{1};
  // Each number is checked against the growing list, so the second 2 is left out as well.
  StructureExtension::AddRangeIfNotContains(list, {2, 1, 2, 3});
  EXPECT_THAT(list, ElementsAre(1, 2, 3));
  // List and source are the same object here, which must neither grow nor disturb it.
  StructureExtension::AddRangeIfNotContains(list, list);
  EXPECT_THAT(list, ElementsAre(1, 2, 3));
  EXPECT_THAT(StructureExtension::ConvertQueueToList(std::deque{3, 1}), ElementsAre(3, 1));
  // The same numbers in another order are not the same list.
  EXPECT_FALSE(StructureExtension::IsSameList(list, {3, 2, 1}));
}

TEST(StructureExtensionTest, FindsTheLastInATable) {
  const std::vector<std::vector<int>> table{{1, 2}, {3, 4}};
  // Both 2 and 3 fit, and the one met last, row by row, is returned.
  EXPECT_EQ(StructureExtension::Find2D(table, [](int number) { return number == 2 || number == 3; }), 3);
  EXPECT_EQ(StructureExtension::Find2D(table, [](int number) { return number > 4; }), 0);

  int one = 1;
  const std::vector<std::vector<int*>> gaps{{&one, nullptr}, {nullptr, nullptr}};
  // The predicate reads through its pointer, so empty places must be skipped before it is called.
  EXPECT_EQ(StructureExtension::Find2D(gaps, [](const int* number) { return *number == 1; }), &one);
}

TEST(MobileInspectorExtensionTest, TellsWhatIsThere) {
  // Zero and an empty text are values; an empty function or pointer is not.
  EXPECT_TRUE(MobileInspectorExtension::IsNotNull(0));
  EXPECT_TRUE(MobileInspectorExtension::IsNotNull(std::string()));
  EXPECT_TRUE(MobileInspectorExtension::IsNull(std::function<void()>()));
  EXPECT_TRUE(MobileInspectorExtension::IsNull(std::unique_ptr<int>()));
}

TEST(MobileInspectorExtensionTest, ChoosesTheEarliestOfEquals) {
  struct Named {
    int size;
    char name;
    bool operator<(const Named& other) const { return size < other.size; }
  };
  const std::vector<Named> list{{1, 'a'}, {4, 'b'}, {4, 'c'}, {1, 'd'}};
  EXPECT_EQ(MobileInspectorExtension::ChooseMax(list).name, 'b');
  EXPECT_EQ(MobileInspectorExtension::ChooseMin(list).name, 'a');
  // This one returns the function's result, not the element: the largest of -1, -4, -4 and -1.
  EXPECT_EQ(MobileInspectorExtension::ChooseMaxByFunc(list, [](const Named& one) { return -one.size; }), -1);
  EXPECT_EQ(MobileInspectorExtension::ChooseMax(std::vector<int>()), 0);
}

TEST(UniversalUtilityTest, CallsWhatMayBeMissingOrFail) {
  int sum = 0;
  const std::function<void(int, int)> add = [&](int a, int b) { sum = a + b; };
  EXPECT_TRUE(UniversalUtility::InvokeSafely(add, 2, 3));
  EXPECT_EQ(sum, 5);
  // Nothing to call counts as success; only an exception gives false.
  EXPECT_TRUE(UniversalUtility::InvokeSafely(std::function<void()>()));
  EXPECT_FALSE(UniversalUtility::InvokeSafely([] { throw std::runtime_error("broken"); }));
}

TEST(TupleRecordsTest, HoldTheirValues) {
  const MultiplePoint<int, char, int, int, std::string> point{1, 'b', 3, 4, "five"};
  EXPECT_EQ(point.item2, 'b');
  EXPECT_EQ(point.item5, "five");

  using Point = DoublePoint<int, std::string>;
  // The record must survive the way to JSON and back.
  EXPECT_EQ(engine::FromJsonText<Point>(engine::ToJsonText(Point{3, "x"})).item2, "x");
}

}  // namespace
