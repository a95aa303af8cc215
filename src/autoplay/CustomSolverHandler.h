#pragma once

#include "autoplay/ISolverHandler.h"

// Plays the levels of a run on the play screen, where they can be watched. It goes there and, at the end, back to the
// lobby.
class CustomSolverHandler final : public ISolverHandler {
 public:
  int GetLastLevelIndex() override;
  bool StartLevel(int levelIndex) override;
  void StartSolver() override;
  void StopSolver() override;
  std::string GetGoogleSheetId() override;  // the setting "SheetDocumentId"
};
