/*
 * Checks how the asked last level is limited by the level records present, and how many episodes
 * of twenty result.
 */
#include "player/PlannerBuild.h"

#include <gtest/gtest.h>

#include "foundation/Host.h"
#include "player/Root.h"

TEST(PlannerBuildTest, PlansNoMoreLevelsThanThereAre) {
  struct Case {
    int asked, records, levels, episodes;
  };
  // Zero or less asks for all levels. A begun episode counts in full: 40 levels make 2, 41 make 3
  // and 250 make 13.
  for (const auto& [asked, records, levels, episodes] :
       {Case{0, 250, 250, 13}, {100, 30, 30, 2}, {40, 250, 40, 2}, {41, 250, 41, 3}, {-5, 60, 60, 3}, {0, 0, 0, 0}}) {
    World world;
    auto root = std::make_unique<Data::Root>();
    root->levelData.resize(static_cast<std::size_t>(records));
    Root::SetStaticInstance(std::move(root));
    PlannerBuild::SetOriginLastLevelNumber(asked);
    EXPECT_EQ(PlannerBuild::LastLevelNumber(), levels) << asked;
    EXPECT_EQ(PlannerBuild::PackageNames().size(), episodes) << asked;
  }
}
