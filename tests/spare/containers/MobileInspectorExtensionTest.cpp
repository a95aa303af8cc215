/*
 * Checks which values count as absent, and which element is chosen from a list with ties.
 */
#include "spare/containers/MobileInspectorExtension.h"

#include <gtest/gtest.h>

TEST(MobileInspectorExtensionTest, TellsWhatIsThere) {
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
  // Each size occurs twice, so the name shows that the first of equals wins.
  const std::vector<Named> list{{1, 'a'}, {4, 'b'}, {4, 'c'}, {1, 'd'}};
  EXPECT_EQ(MobileInspectorExtension::ChooseMax(list).name, 'b');
  EXPECT_EQ(MobileInspectorExtension::ChooseMin(list).name, 'a');
  // The answer is the largest result of the function, not the element: of -1, -4, -4 and -1 it is
  // -1.
  EXPECT_EQ(MobileInspectorExtension::ChooseMaxByFunc(list, [](const Named& one) { return -one.size; }), -1);
  EXPECT_EQ(MobileInspectorExtension::ChooseMax(std::vector<int>()), 0);
}
