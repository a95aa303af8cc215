/*
 * Pins down small helpers for lists, versions, numbered names, chances and device groups. Most
 * cases are plain values in and out; those that make a World first use helpers that draw or keep
 * something. The versions matter most here, since their order depends on which parts both sides
 * know.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/core/Guard.h"
#include "engine/data/Codecs.h"
#include "engine/data/Files.h"
#include "utilities/Chances.h"
#include "utilities/Collections.h"
#include "utilities/EnumAlt.h"
#include "utilities/Versions.h"
#include "utilities/ZDTool.h"

using namespace utility;

namespace {

TEST(CollectionsTest, ListsAreTextsAndBack) {
  World world;
  const std::vector list{3, 10, 7};
  EXPECT_EQ(Join(list, '|'), "3|10|7");
  // Empty parts count, so that Split gives back what Join was given.
  EXPECT_EQ(Join(std::vector<std::string>{"", "", "a"}, '|'), "||a");
  EXPECT_THAT(Split("||a", '|'), testing::ElementsAre("", "", "a"));
  EXPECT_THAT(Shuffle(list), testing::UnorderedElementsAreArray(list));
}

TEST(VersionsTest, NumbersOfBuildsDecideWhereBothAreKnown) {
  // Parts compare as numbers; as text 10 would come before 9.
  EXPECT_GT(SemanticVersion("10.2.0"), SemanticVersion("9.12.7"));
  EXPECT_EQ(SemanticVersion("1.2.3"), SemanticVersion("ver1.2.3-beta"));
  // The first run of three numbers is taken, wherever it stands; 7.x is none.
  EXPECT_EQ(SemanticVersion("1.2.3"), SemanticVersion("7.x 1.2.3.4"));
  EXPECT_THROW(SemanticVersion("1.2"), std::invalid_argument);
  EXPECT_THROW(SemanticVersion(std::string(1'000'000, '9')), std::invalid_argument);
  // The build number goes first: 10 is below 11, though 2.0.0 is above 1.0.0.
  EXPECT_LT(TSNVersion("2.0.0", 10), TSNVersion("1.0.0", 11));
  EXPECT_GT(TSNVersion("2.0.0", 10), TSNVersion(9));
  const TSNVersion numbered("1.0.0", 5), named("1.0.0", {});
  // One side lacks a build number, so the names decide. Equals is stricter and wants the numbers
  // to match as well.
  EXPECT_EQ(numbered, named);
  EXPECT_FALSE(numbered.Equals(named));
  const int caught = engine::CaughtCount();
  // One has just a name and the other just a number. The comparison still gives an answer, and one
  // caught exception is counted.
  EXPECT_LT(named, TSNVersion(5));
  EXPECT_EQ(engine::CaughtCount(), caught + 1);
  EXPECT_EQ(numbered.ToString(), "Version: 1.0.0, BundleVersionCode: 5");
}

struct TimerType : EnumAlt<TimerType> {
  using EnumAlt::EnumAlt;
};

TEST(EnumAltTest, TheNumberAloneCounts) {
  const TimerType heart(0, "InfiniteHeart"), bomb(2, "InfiniteBomb");
  EXPECT_EQ(TimerType(2), bomb);
  EXPECT_LT(heart, bomb);
  EXPECT_EQ(bomb, 2);
  // A number alone does not find the name that another object gave it.
  EXPECT_EQ(TimerType(2).ToString(), "");
}

TEST(ProbabilityTest, WeightsAreChances) {
  World world;
  std::array<int, 3> picks{};
  // Weight first, then value: 3 of 4 parts go to value 1, so about 750 of 1000. The spread is near
  // 14, which leaves 50 ample room.
  for (int i = 0; i < 1000; ++i) ++picks[ProbabilityCalculator::Calculate<int>({{0, 0}, {3, 1}, {1, 2}})];
  EXPECT_EQ(picks[0], 0);
  EXPECT_NEAR(picks[1], 750, 50);
  // With no weight at all the first value is taken.
  EXPECT_EQ(ProbabilityCalculator::Calculate<int>({{0, 5}, {0, 6}}), 5);
  EXPECT_EQ(GaussianRandom::NextClamped(0, 1, 50, 60), 0);
}

TEST(ZDToolTest, ADeviceStaysInItsGroup) {
  World world;
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / engine::NewGuid();
  engine::Files::SetFolder(folder);
  const int first = ZDCommon::ZDTool::GetUniqueIndex(100);
  EXPECT_TRUE(first >= 0 && first < 100);
  EXPECT_EQ(ZDCommon::ZDTool::GetUniqueIndex(100), first);
  // With 0 groups the undivided number comes back, and its remainder by 100 is the group.
  EXPECT_EQ(ZDCommon::ZDTool::GetUniqueIndex(0) % 100, first);
  std::filesystem::remove_all(folder);
}

}  // namespace
