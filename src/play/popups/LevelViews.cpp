/*
 * Fills the goal views that the popups around a level share, and gives those popups their hard or
 * normal look.
 */
#include "play/popups/LevelViews.h"

#include "engine/draw/Image.h"
#include "player/Root.h"
#include "session/Course.h"

void ShowGoals(const std::vector<Ref<PuzzleMission>>& views, const Data::LevelData& level,
               const std::function<void(PuzzleMission&, std::size_t)>& mark) {
  const bool containsColorPotion = PuzzleMission::MissionParameter::ContainsColorPotion(level);
  for (std::size_t i = 0; i < views.size(); ++i) {
    // With 4 views and 2 goals, views 2 and 3 are hidden and never initialised; goals beyond the
    // last view are not shown.
    const bool isUsed = i < level.missionInfo.size();
    views[i]->Object().SetActive(isUsed);
    if (!isUsed) continue;
    views[i]->Init(level.missionInfo[i], {level.missionInfo[i], containsColorPotion}, level.missionInfo.size());
    if (mark) mark(*views[i], i);
  }
}

// The flag of the level alone is not enough, as a league course overrules it.
bool IsHardLevel() { return Root::Data().currentLevel.isHardLevel && !Course::Current().isLeague; }

void DressHard(Ref<engine::Image> panel, Ref<engine::Image> ribbon, Ref<SceneObject> badge) {
  const bool isHard = IsHardLevel();
  if (panel) panel->SetSprite(isHard ? "bg_out_popup_hardLevel" : "bg_out_popup");
  if (ribbon) ribbon->SetSprite(isHard ? "bg_pop_title_hardLevel" : "bg_pop_title");
  if (badge) badge->SetActive(isHard);
}
