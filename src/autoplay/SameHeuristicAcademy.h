#pragma once

#include "foundation/Host.h"

class IngameMain;
struct CustomSolverResult;

// Lets the automatic player walk through the levels that its settings name, on the play screen, for somebody to watch.
class SameHeuristicAcademy final : public Component {
 public:
  // Begins the walk, or ends it: then the player has the level again that was there before.
  static void Toggle(IngameMain& screen);

  // The next level; behind the last one the first.
  void Reset();

  void Tick() override;

 private:
  void OnFinished(const std::shared_ptr<CustomSolverResult>& result);
  void LoadLevel();

  Ref<IngameMain> screen_;
  int level_ = 1;
  bool isFirst_ = true;
  bool isLevelOver_ = false;
  int stageBefore_ = 0;
};
