#include "spare/basics/Extensions.h"

#include <gtest/gtest.h>

TEST(StringExtTest, TellsBase64ByItsForm) {
  for (const char* text : {"", "  ", "QUJD", " QUJD\n", "Q==="}) EXPECT_TRUE(StringExt::IsBase64String(text)) << text;
  for (const char* text : {"QUJ", "QU=D", "QQ===", "QUJD =="}) EXPECT_FALSE(StringExt::IsBase64String(text)) << text;
}

TEST(StringExtTest, ReadsWildcards) {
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

struct Cell {
  int life = 3;
  std::string kind = "ice";
};
BOOST_DESCRIBE_STRUCT(Cell, (), (life, kind))

TEST(ObjectExtTest, FindsMembersByName) {
  Cell cell;
  EXPECT_TRUE(ObjectExt::HasProperty(cell, "kind"));
  EXPECT_EQ(ObjectExt::GetPropValue<int>(cell, "life"), 3);
  EXPECT_EQ(ObjectExt::SetPropValue(cell, "life", 5), Success);
  EXPECT_EQ(cell.life, 5);
  EXPECT_EQ(cell.kind, "ice");
  EXPECT_EQ(ObjectExt::SetPropValue(cell, "lives", 5), Fail);
  EXPECT_EQ(ObjectExt::GetPropValue<int>(cell, "lives"), 0);
}
