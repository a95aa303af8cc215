#pragma once

#include <vector>

#include "puzzle/views/PuzzleMission.h"

namespace engine {
class Image;
}

// What the popups around a level show of it.

// Fills a row of goals with those of the level, and hides the views that it does not need. `mark` is told each shown
// view and its place.
void ShowGoals(const std::vector<Ref<PuzzleMission>>& views, const Data::LevelData& level,
               const std::function<void(PuzzleMission&, std::size_t)>& mark = {});

// The chosen level is one of the hard ones on the path. The league knows none.
bool IsHardLevel();

// They have a panel and a ribbon of their own, and a badge. Any of them may be missing.
void DressHard(Ref<engine::Image> panel, Ref<engine::Image> ribbon, Ref<SceneObject> badge);
