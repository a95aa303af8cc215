/*
 * Checks two text helpers by tables of examples: one judges whether text has the form of base64,
 * the other matches wildcards without regard to case.
 */
#include "platform/Extensions.h"

#include <gtest/gtest.h>

TEST(StringExtTest, TellsBase64ByItsForm) {
  // White space around the text is ignored, and the rest must be a multiple of four long, with up
  // to three "=" at its end.
  for (const char* text : {"", "  ", "QUJD", " QUJD\n", "Q==="}) EXPECT_TRUE(StringExt::IsBase64String(text)) << text;
  for (const char* text : {"QUJ", "QU=D", "QQ===", "QUJD =="}) EXPECT_FALSE(StringExt::IsBase64String(text)) << text;
}

TEST(StringExtTest, ReadsWildcards) {
  // "*abd*" on "abcabd" must try again after the first "ab", which a "c" follows.
  const std::tuple<const char*, const char*, bool> cases[] = {{"Hello.txt", "*.TXT", true},
                                                              {"a.b", "a?b", true},
                                                              {"ab", "a?b", false},
                                                              {"", "", true},
                                                              {"a", "", false},
                                                              {"", "*", true},
                                                              {"abcabd", "*abd*", true},
                                                              {"abcabd", "*b?", true},
                                                              {"ab", "*c", false}};
  for (const auto& [text, pattern, matches] : cases) EXPECT_EQ(StringExt::Like(text, pattern), matches) << pattern;
}
