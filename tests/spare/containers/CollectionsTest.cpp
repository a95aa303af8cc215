/*
 * Checks helpers that find neighbours in lists and enums, compare lists, and make sequences step
 * by step. Walk collects the values of such a sequence, so that it can be compared as a vector.
 */
#include "spare/containers/Collections.h"

#include <gtest/gtest.h>

using namespace utility;

namespace {

template <class T>
std::vector<T> Walk(engine::Steps<T> steps, int most = 100) {
  // The count is tested first, so an endless sequence stops after most values and is not asked for
  // another.
  std::vector<T> all;
  while (most-- > 0 && steps.Next()) all.push_back(steps.Value());
  return all;
}
using Numbers = std::vector<int>;

// The gap before Winter shows that neighbours follow the described names and not the numbers: 3 is
// no season and leads to the first.
enum class Season { Spring, Summer, Winter = 7 };
BOOST_DESCRIBE_ENUM(Season, Spring, Summer, Winter)

TEST(CollectionsTest, ListsAndTheirNeighbours) {
  World world;
  const Numbers list{3, 10, 7};
  EXPECT_EQ(NextOrFirst(list, 7), 3);
  EXPECT_EQ(NextOrDefault(list, 7), 0);
  EXPECT_EQ(PrevOrLast(list, 3), 7);
  EXPECT_EQ(NextOrFirst(Season::Winter), Season::Spring);
  EXPECT_EQ(NextOrFirst(static_cast<Season>(3)), Season::Spring);
  EXPECT_EQ(PrevOrLast(Season::Winter), Season::Summer);
  EXPECT_EQ(PickRandom(list, 5).size(), 3u);
  EXPECT_THROW(PickRandom(Numbers(), 1), std::invalid_argument);
  EXPECT_TRUE(ContainsRange(list, Numbers{7, 3}));
  EXPECT_FALSE(IsSubsetOf(list, Numbers{7, 3}));
}

TEST(CollectionsTest, SequencesAreMadeWhileTheyAreWalked) {
  EXPECT_EQ(Walk(RepeatInfinitely(Numbers{1, 2}), 5), (Numbers{1, 2, 1, 2, 1}));
  int asked = 0;
  EXPECT_EQ(Walk(RepeatWhile(Numbers{1, 2}, [&] { return ++asked <= 3; })), (Numbers{1, 2, 1}));
  // The condition is asked before each value: three times yes, then once no.
  EXPECT_EQ(asked, 4);
  // The order comes from swapping, so "cba" stands before "cab".
  EXPECT_EQ(Walk(GetPermutations(std::vector{'a', 'b', 'c'})),
            (std::vector<std::vector<char>>{
                {'a', 'b', 'c'}, {'a', 'c', 'b'}, {'b', 'a', 'c'}, {'b', 'c', 'a'}, {'c', 'b', 'a'}, {'c', 'a', 'b'}}));
  // An empty list gives no permutation at all, not one empty one.
  EXPECT_TRUE(Walk(GetPermutations(Numbers())).empty());
}

}  // namespace
