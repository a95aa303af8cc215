/*
 * Pins the quality numbers of won and lost levels with tables of examples.
 */
#include "autoplay/SameHeuristicAgent.h"

#include <gtest/gtest.h>

namespace {

TEST(SameHeuristicAgent, MeasuresHowWellALevelWasPlayed) {
  struct Win {
    int moves, limit, quality;
  };
  // In single precision 53 of 100 is a little less than 53 %.
  for (const auto& [moves, limit, quality] :
       {Win{10, 20, 51}, Win{20, 20, 1}, Win{7, 30, 78}, Win{53, 100, 49}, Win{25, 20, -24}, Win{5, 0, 0}})
    EXPECT_EQ(LevelQualityOnClear(moves, limit), quality) << moves << " of " << limit;

  // The share left, in percent, made negative and lowered by one: 4 of 10 gives -41. With nothing
  // required the level counts as wholly unsolved, -101.
  struct Loss {
    int left, required, quality;
  };
  for (const auto& [left, required, quality] : {Loss{4, 10, -41}, Loss{10, 10, -101}, Loss{0, 7, -1}, Loss{0, 0, -101}})
    EXPECT_EQ(LevelQualityOnFail(left, required), quality) << left << " of " << required;
}

}  // namespace
