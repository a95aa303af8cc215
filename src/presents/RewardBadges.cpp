/*
 * Works out the red dots for the star chest and the episodes, and redraws the badges only if one
 * of these dots changed. Daily mission and album check their own dots when CheckBadges runs.
 */
#include "presents/RewardBadges.h"

#include <fmt/format.h>

#include <algorithm>

#include "album/CollectionManager.h"
#include "engine/data/Text.h"
#include "events/weekday/service/DailyMission.h"
#include "player/PlannerBuild.h"
#include "player/Root.h"
#include "presents/Present.h"
#include "ui/screens/BadgeManager.h"
#include "utilities/Collections.h"

static bool SetStarChest() { return BadgeManager::Instance().SetDot("level/starChest", Present::IsStarChestFull()); }

// One entry for each episode: 0 while its reward waits.
static bool SetEpisodes() {
  Data::Root& root = Root::Data();
  const auto rewards = utility::Split(root.userdata.record().episodeRewardInfo.value_or(""), '|');
  bool anyChanged = false;
  // Division drops an unfinished episode: with 20 levels in each, a last index of 44 means 45 won
  // and 2 passed. Later entries are not looked at.
  const std::size_t won = root.LastClearLevelIndex() + 1, passed = won / PlannerBuild::levelsPerEpisode;
  for (std::size_t i = 0; i < std::min(rewards.size(), passed); ++i)
    if (const auto taken = engine::ParseInt(rewards[i]))
      anyChanged |= BadgeManager::Instance().SetDot(fmt::format("level/episode/{}", i), *taken == 0);
  return anyChanged;
}

void RewardBadges::CheckBadges() {
  // Both are called before the test, since || would skip the second once the first had changed.
  const bool episodes = SetEpisodes(), starChest = SetStarChest();
  if (episodes || starChest) BadgeManager::Instance().UpdateAllBadges();
  DailyMission::Instance().CheckBadge();
  CollectionManager::Instance().CheckBadges();
}

void RewardBadges::CheckStarChest() {
  if (SetStarChest()) BadgeManager::Instance().UpdateAllBadges();
}
