/*
 * Checks that InvokeSafely passes arguments on, takes an empty function as success and turns an
 * exception into false.
 */
#include "utilities/UniversalUtility.h"

#include <gtest/gtest.h>

TEST(UniversalUtilityTest, CallsWhatMayBeMissingOrFail) {
  int sum = 0;
  const std::function<void(int, int)> add = [&](int a, int b) { sum = a + b; };
  EXPECT_TRUE(UniversalUtility::InvokeSafely(add, 2, 3));
  EXPECT_EQ(sum, 5);
  EXPECT_TRUE(UniversalUtility::InvokeSafely(std::function<void()>()));
  EXPECT_FALSE(UniversalUtility::InvokeSafely([] { throw std::runtime_error("broken"); }));
}
