#pragma once

#include <vector>

#include "puzzle/views/PuzzleMission.h"

// Fills a popup's row of goals with those of a level, and hides the views that it does not need. `mark` is told each
// shown view and its place.
void ShowGoals(const std::vector<Ref<PuzzleMission>>& views, const Data::LevelData& level,
               const std::function<void(PuzzleMission&, std::size_t)>& mark = {});
