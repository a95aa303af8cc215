/*
 * Hands the level's goals to their views and asks the views how each goal stands, since the list
 * holds no numbers of its own. Begin fills that list in the order of the level's missionInfo, and
 * the queries and both Count functions walk it. Each Count picks the goals of its own mission type
 * and leaves the rest to UpdateMission.
 */
#include "puzzle/control/LevelGoals.h"

#include <algorithm>
#include <numeric>

#include "puzzle/level/LevelData.h"
#include "puzzle/views/PuzzleMission.h"

void LevelGoals::Begin(const Data::LevelData& level, const MissionList& views) {
  const bool containsColorPotion = PuzzleMission::MissionParameter::ContainsColorPotion(level);
  goals_.clear();
  Goal bubbles, bath;
  for (std::size_t i = 0; i < views.size(); ++i) {
    const Goal& view = views[i];
    // Goals and views are paired by index: with two goals and four views, the first two are set up
    // and the last two hidden.
    const bool isUsed = i < level.missionInfo.size();
    view->Object().SetActive(isUsed);
    if (!isUsed) continue;
    const MissionInfo& goal = level.missionInfo[i];
    view->Init(goal, {goal, containsColorPotion});
    goals_.push_back(view);
    if (goal.missionType == MissionType::LAYER && goal.type == LayerType::BUBBLE) bubbles = view;
    if (goal.missionType == MissionType::BLOCK && goal.type == BlockType::BLOCKER &&
        goal.detailType == BlockBlocker::BATH)
      bath = view;
  }
  // The link waits until the loop is over, because either of the two goals may come first in the
  // level.
  if (bubbles && bath) bubbles->SetBathMission(bath);
}

bool LevelGoals::AreMet() const {
  // An empty list counts as met, because all_of finds nothing that contradicts it.
  return std::ranges::all_of(goals_, [](const Goal& goal) { return goal->IsSuccess(); });
}

bool LevelGoals::AreAllShown() const {
  return std::ranges::none_of(goals_, [](const Goal& goal) { return goal->IsAwaiting(); });
}

int LevelGoals::Remaining() const {
  return std::accumulate(goals_.begin(), goals_.end(), 0, [](int sum, const Goal& goal) { return sum + goal->count; });
}

void LevelGoals::Count(const BlockInfo& info, Vec3 start, Vec3 offset, float size) const {
  for (const Goal& goal : goals_)
    if (goal->missionInfo.missionType == MissionType::BLOCK) goal->UpdateMission(info, start, offset, 0, size);
}

void LevelGoals::Count(const LayerInfo& info, Vec3 start) const {
  for (const Goal& goal : goals_)
    if (goal->missionInfo.missionType == MissionType::LAYER) goal->UpdateMission(info, start, {}, 0, 1);
}

MissionList LevelGoals::Of(MissionType type) const {
  MissionList found;
  std::ranges::copy_if(goals_, std::back_inserter(found),
                       [type](const Goal& goal) { return goal->missionInfo.missionType == type; });
  return found;
}

MissionList LevelGoals::Wanting(BlockBlocker kind) const {
  MissionList found;
  std::ranges::copy_if(goals_, std::back_inserter(found), [kind](const Goal& goal) {
    const MissionInfo& info = goal->missionInfo;
    // A goal drops out as soon as it succeeds, so the result holds for the moment of the call
    // only.
    return info.missionType == MissionType::BLOCK && info.type == BlockType::BLOCKER && info.detailType == kind &&
           !goal->IsSuccess();
  });
  return found;
}
