/*
 * Pins down the list helpers on two small shared lists, one of numbers with a repeated 3 and one
 * of words where three have the same length. The cases are mostly edges: counts out of range,
 * ties, duplicates, empty lists and elements that are not there. Questions without an answer give
 * an empty value and are counted by the engine instead of throwing.
 */
#include "spare/containers/OptLinq.h"

#include <gtest/gtest.h>

#include <string>

namespace {

using Numbers = std::vector<int>;
using Words = std::vector<std::string>;

const Numbers numbers{3, 1, 3, 2};
const Words words{"pear", "fig", "plum", "kiwi"};
int Length(const std::string& word) { return static_cast<int>(word.size()); }

TEST(OptLinqTest, Lists) {
  EXPECT_EQ(OptLinq::Union(Numbers{1, 2, 2}, Numbers{2, 3}), (Numbers{1, 2, 3}));
  // Except keeps the repeated 3, whereas Union above drops duplicates.
  EXPECT_EQ(OptLinq::Except(numbers, Numbers{2}), (Numbers{3, 1, 3}));
  EXPECT_EQ(OptLinq::Skip(numbers, -3), numbers);
  EXPECT_EQ(OptLinq::Skip(numbers, 4), Numbers());
  EXPECT_EQ(OptLinq::Take(numbers, 9), numbers);
  EXPECT_EQ(OptLinq::Take(numbers, -1), Numbers());
  EXPECT_EQ(OptLinq::OrderBy(numbers, std::identity(), OptLinq::ORDER::DESC), (Numbers{3, 3, 2, 1}));
  // The sort is stable: pear, plum and kiwi all have length 4 and keep their order.
  EXPECT_EQ(OptLinq::OrderBy(words, Length), (Words{"fig", "pear", "plum", "kiwi"}));
  EXPECT_EQ(OptLinq::Select(words, Length), (Numbers{4, 3, 4, 4}));
  EXPECT_EQ(OptLinq::SelectMany(std::vector{numbers, {7}}), (Numbers{3, 1, 3, 2, 7}));
  // Neither order nor repetition matters for plain numbers, but the order of inner lists does.
  EXPECT_TRUE(OptLinq::IsSame(Numbers{1, 1, 2}, Numbers{2, 1}));
  EXPECT_FALSE(OptLinq::IsSame(std::vector{numbers, {7}}, std::vector{{7}, numbers}));
}

TEST(OptLinqTest, Elements) {
  EXPECT_EQ(OptLinq::Max(words, Length), "pear");
  EXPECT_EQ(OptLinq::Min(words, Length), "fig");
  EXPECT_EQ(OptLinq::Last(numbers), 2);
  EXPECT_EQ(OptLinq::First(numbers, [](int n) { return n > 9; }), 0);
  EXPECT_EQ(OptLinq::NextOf(words, words[3]), "");
  // A word that is not found gives the first one, while the last word has no successor and gives
  // an empty text.
  EXPECT_EQ(OptLinq::NextOf(words, std::string("nut")), "pear");
  EXPECT_EQ(OptLinq::Aggregate(numbers, std::plus()), 9);
  EXPECT_EQ(OptLinq::Max(std::vector<float>()), std::numeric_limits<float>::lowest());
  EXPECT_EQ(OptLinq::Average(numbers), 2.25f);
}

TEST(OptLinqTest, AQuestionWithoutAnswerWarnsAndGivesTheEmptyValue) {
  World world;
  const int caught = engine::CaughtCount();
  EXPECT_EQ(OptLinq::PickRandom(Numbers()), 0);
  EXPECT_EQ(OptLinq::Max(Words(), Length), "");
  EXPECT_EQ(OptLinq::PrevOf(words, std::string("nut")), "");
  int visited = 0;
  EXPECT_EQ(OptLinq::ForEach(numbers,
                             [&](int n) {
                               if (n == 1) throw std::runtime_error("one");
                               ++visited;
                             }),
            Fail);
  EXPECT_EQ(visited, 1);
  // The three questions above and the exception inside ForEach add up to four. ForEach stops at
  // the exception, so only the leading 3 was visited.
  EXPECT_EQ(engine::CaughtCount(), caught + 4);
}

}  // namespace
