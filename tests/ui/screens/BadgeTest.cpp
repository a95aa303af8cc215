/*
 * Checks the dots that wait at paths such as a/b: how their leaves are counted, which of them are
 * saved, and when a button shows one. Each test opens preferences in a temporary folder.
 */
#include "ui/screens/Badge.h"

#include <gtest/gtest.h>

#include "engine/data/Preferences.h"
#include "engine/ui/Templates.h"
#include "tests/engine/data/TemporaryFolder.h"

namespace {

using enum BadgeType;

class BadgeTest : public testing::Test {
 protected:
  BadgeTest() { engine::Preferences::Open(folder / "preferences.db"); }

  TemporaryFolder folder;
  World world;
  BadgeManager& badges = BadgeManager::Instance();
};

TEST_F(BadgeTest, CountsTheLeavesBelowAPath) {
  // Of these six, a/b and a/c count. An empty or blank part, an empty path and a | rule a path
  // out.
  for (const char* path : {"a/b", "a/c", "a//b", "a/ ", "", "a/x|y"}) badges.AddBadge(RedDot, path);
  EXPECT_EQ(badges.GetLastNodesCount(RedDot, "a"), 2);
  EXPECT_EQ(badges.GetLastNodesCount(RedDot, "b"), 0);
  EXPECT_EQ(badges.GetLastNodesCount(GreenDot, "a"), 0);
  badges.ClearAllBadge(RedDot, "a/b");
  badges.ClearAllBadge(RedDot, "a/c");
  // With both children gone, the path a itself counts as a leaf.
  EXPECT_EQ(badges.GetLastNodesCount(RedDot, "a"), 1);
  badges.AddBadge(RedDot, "a/b/c");
  badges.RemoveBadge(RedDot, "a/b/c");
  EXPECT_FALSE(badges.HasBadge(RedDot, "a"));
}

TEST_F(BadgeTest, SavesTheLeavesThatAskForIt) {
  badges.AddBadge(RedDot, "x");
  badges.AddBadge(RedDot, "y/z", true);
  badges.AddBadge(GreenDot, "level/chest", true, true);
  // x came first but was not saved, so it takes up no number.
  EXPECT_EQ(engine::Preferences::GetText("badgePath_1"), "y/z");
  badges.RemoveBadge(RedDot, "y/z", true);
  badges.Clear();
  badges.Load();
  EXPECT_FALSE(badges.HasBadge(RedDot, "y"));
  EXPECT_TRUE(badges.HasBadge(GreenDot, "level/chest"));
}

TEST_F(BadgeTest, ShowsADotWhileSomethingWaits) {
  folder.Write("kit/RedDot_Small.json", R"({ "Number": {} })");
  engine::Templates::Open(folder.Path());
  Badge& badge = world.Make("button").Add<Badge>();
  badge.SetBadgePath(RedDot, BadgeSize::Small, false, {"a", "b"});
  badges.AddBadge(RedDot, "b/c");
  badges.UpdateAllBadges();
  world.Step(0.1);
  world.Step(0.1);
  ASSERT_TRUE(badge.badgeNode);
  EXPECT_TRUE(badge.badgeNode->IsActive());
  // Removing b takes b/c along, so the button has nothing left to show.
  badges.RemoveBadge(RedDot, "b");
  badges.UpdateAllBadges();
  EXPECT_FALSE(badge.badgeNode->IsActive());
}

}  // namespace
