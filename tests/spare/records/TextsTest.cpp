/*
 * Checks small text helpers: number queries, hashes, dates, time spans, a drawn board and
 * decorated log lines.
 */
#include "spare/records/Texts.h"

#include <gtest/gtest.h>

using namespace utility;
using Numbers = std::vector<int>;

// Steps hand out one number at a time; this collects them until Next says there are no more.
static Numbers Walk(engine::Steps<int> steps) {
  Numbers all;
  while (steps.Next()) all.push_back(steps.Value());
  return all;
}

TEST(TextsTest, QueriesNameNumbers) {
  // The bounds 0 and 10 close open ranges and nothing else: "8-" runs to 10, yet 70 and -5 are
  // kept. Of the last query, the backward range, the one with two dashes and the one with a letter
  // are dropped, which leaves 2.
  const std::tuple<const char*, Numbers> cases[] = {{"1, 3-5, 8-", {1, 3, 4, 5, 8, 9, 10}},
                                                    {"", {}},
                                                    {",", {}},
                                                    {"70", {70}},
                                                    {"-5", {-5}},
                                                    {"5-3,1-2-3,x-1,2", {2}}};
  for (const auto& [query, numbers] : cases) EXPECT_EQ(Walk(QueryToIndices(query, 0, 10)), numbers) << query;
}

TEST(TextsTest, DatesSpansAndHashes) {
  using engine::TimeSpan;
  // From 5381, the sum is multiplied by 33 and the next character added: 177670, 5863208,
  // 193485963.
  EXPECT_EQ(Hash("abc"), 193485963u);
  // The Korean letter counts as one unit, 0xAC00, not as its three UTF-8 bytes.
  EXPECT_EQ(Hash("가"), 5381u * 33 + 0xAC00);
  const engine::Date date(2024, 3, 5, 19, 8, 9);
  EXPECT_EQ(ToExactString(date), "2024-03-05 19:08:09");
  EXPECT_EQ(ToExactDateTime("2024-03-05 19:08:09"), date);
  EXPECT_THROW(ToExactDateTime("2024-3-5 19:08:09"), std::invalid_argument);
  EXPECT_EQ(ToPrettyString(TimeSpan::OfSeconds(7509)), "02:05:09");
  EXPECT_EQ(ToPrettyString(TimeSpan::OfDays(1)), "24:00:00");
  EXPECT_EQ(ToPrettyString(TimeSpan::OfDays(3)), "3 days");
  // The parts carry their own signs: -90 seconds are -1 minute and -30 seconds.
  EXPECT_EQ(ToPrettyString(TimeSpan::OfSeconds(-90)), "00:-01:-30");
}

// Higher rows are printed first, so the cell at height 1 stands in the top line.
TEST(TextsTest, ABoardIsSeenFromAbove) { EXPECT_EQ(BoardText(CellOutlines({{0, 0}, {2, 0}, {1, 1}})), "010\n101\n"); }

TEST(TextsTest, LinesOfTheLogCanBeDecorated) {
  GlobalLogWrapper::Prefix = "<", GlobalLogWrapper::Postfix = ">";
  EXPECT_EQ(WrapLog("a"), "<a>");
  // The true ends the decoration after this line, so "c" stays plain.
  EXPECT_EQ(WrapLog("b", true), "<b>");
  EXPECT_EQ(WrapLog("c"), "c");
}
