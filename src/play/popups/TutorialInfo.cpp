/*
 * Hands out tutorial steps by move number and marks them in the level data itself, so TutorialInit
 * has to run before the same level starts over.
 */
#include "play/popups/TutorialInfo.h"

void TutorialInfo::TutorialInit(Data::LevelGameData& level) {
  for (Data::TutorialModel& step : level.tutorial) step.isShow = false;
}

std::vector<Data::TutorialModel> TutorialInfo::GetTutorials(Data::LevelGameData& level, int turn) {
  std::vector<Data::TutorialModel> due;
  for (Data::TutorialModel& step : level.tutorial) {
    if (step.turn != turn || step.isShow) continue;
    step.isShow = true;
    due.push_back(step);
  }
  return due;
}
