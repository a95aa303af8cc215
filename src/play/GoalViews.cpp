/*
 * Matches a row of goal views to a level's goals by index; the caller's `mark` runs after a view's
 * Init.
 */
#include "play/GoalViews.h"

#include "puzzle/level/LevelData.h"

void ShowGoals(const std::vector<Ref<PuzzleMission>>& views, const Data::LevelData& level,
               const std::function<void(PuzzleMission&, std::size_t)>& mark) {
  const bool containsColorPotion = PuzzleMission::MissionParameter::ContainsColorPotion(level);
  for (std::size_t i = 0; i < views.size(); ++i) {
    // With three views and two goals, the third view is hidden.
    const bool isUsed = i < level.missionInfo.size();
    views[i]->Object().SetActive(isUsed);
    if (!isUsed) continue;
    views[i]->Init(level.missionInfo[i], {level.missionInfo[i], containsColorPotion});
    if (mark) mark(*views[i], i);
  }
}
