/*
 * Builds the root from a level index and back, and counts the player's progress over its levels.
 * The counts go through record(), which may load each level's record on first use, so these
 * methods are not const.
 */
#include "player/DataRoot.h"

#include <algorithm>

#include "player/PlannerBuild.h"

namespace Data {

namespace {

// Every timer on the left has its like on the right.
bool HasTimers(const std::optional<std::vector<Timer>>& left, const std::optional<std::vector<Timer>>& right) {
  // Two missing lists are alike; a missing and an empty one are not.
  if (!left || !right) return !left && !right;
  return std::ranges::all_of(*left, [&](const Timer& timer) {
    const auto like = std::ranges::find(*right, timer.key, &Timer::key);
    return like != right->end() && *like == timer;
  });
}

}  // namespace

bool operator==(UserData& left, UserData& right) {
  // A copy takes over the right side's timers and flag, so that == compares only the rest. The
  // timers then follow under their own looser rule.
  UserRecord aligned = left.record();
  aligned.timers = right.record().timers;
  aligned.isNewHeartTimeUpdateRewarded = right.record().isNewHeartTimeUpdateRewarded;
  return aligned == right.record() && HasTimers(left.record().timers, right.record().timers);
}

Root::Root(const LevelIndex& index)
    : options(index.options.key),
      tutorialdata(index.tutorialdata.key),
      gamedata(index.gamedata.key),
      userdata(index.userdata.key),
      levelData(index.levelData.begin(), index.levelData.end()),
      pathEnd(index.pathEnd),
      itemUnlockLevel(index.itemUnlockLevel) {}

LevelIndex Root::Index() const {
  LevelIndex index;
  // Copies only the LevelEntry part of each level; the player's records stay behind.
  index.levelData.assign(levelData.begin(), levelData.end());
  index.pathEnd = pathEnd;
  index.itemUnlockLevel = itemUnlockLevel;
  index.options.key = options.key;
  index.tutorialdata.key = tutorialdata.key;
  index.gamedata.key = gamedata.key;
  index.userdata.key = userdata.key;
  return index;
}

int Root::StarCount() {
  int stars = 0;
  for (LevelRecordData& level : levelData) stars += level.record().starCount;
  return stars;
}

int Root::ThreeStarCount() {
  return static_cast<int>(
      std::ranges::count_if(levelData, [](LevelRecordData& level) { return level.record().starCount > 2; }));
}

// An index from 0. With ten levels and a last number of 10, three cleared give 3, and all ten give
// 9 instead of 10.
int Root::LastLevel() { return std::min(LastClearLevelIndex() + 1, PlannerBuild::LastLevelNumber(*this) - 1); }

int Root::LastClearLevelIndex() {
  // Stops at the first gap: with levels 0, 1 and 3 cleared the result is 1. If all are cleared,
  // first is the end, which gives the last index.
  const auto first = std::ranges::find_if(levelData, [](LevelRecordData& level) { return !level.record().isClear; });
  return static_cast<int>(first - levelData.begin()) - 1;
}

}  // namespace Data
