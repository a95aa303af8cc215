/*
 * Checks that case and punctuation do not hide a bad word, while longer words that contain one
 * pass, as do empty and foreign texts.
 */
#include "team/BadWordFilter.h"

#include <gtest/gtest.h>

#include "foundation/Host.h"

TEST(BadWordFilter, FindsWholeWordsOnly) {
  World world;
  EXPECT_TRUE(BadWordFilter::IsContainBadWord("What a SHIT day"));
  EXPECT_TRUE(BadWordFilter::IsContainBadWord("shit!"));
  for (const char* harmless : {"", "!?", "mishit", "shit1", "안녕", "Essex classes"})
    EXPECT_FALSE(BadWordFilter::IsContainBadWord(harmless)) << harmless;
}
