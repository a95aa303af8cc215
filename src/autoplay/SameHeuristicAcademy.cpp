/*
 * Keeps a SameHeuristicAgent playing one level after another on the play screen until it is
 * toggled off. Toggle adds this component to the agent's object and loads the first level through
 * Reset. When the agent reports an end, only a flag is set; the next Tick sees it and calls Reset,
 * so no level is loaded from inside the agent's own event call.
 */
#include "autoplay/SameHeuristicAcademy.h"

#include <algorithm>

#include "autoplay/AgentOnScreen.h"
#include "autoplay/SameHeuristicAgent.h"
#include "autoplay/SolverManager.h"
#include "play/IngameMain.h"
#include "player/Root.h"
#include "puzzle/control/HeuristicScriptable.h"

void SameHeuristicAcademy::Toggle(IngameMain& screen) {
  if (SolverManager::Instance().IsActive()) return;
  if (const auto academies = screen.Object().GetBelow<SameHeuristicAcademy>(); !academies.empty()) {
    // Read before the agent goes, because this component sits on the agent's object.
    const int stageBefore = academies.front()->stageBefore_;
    RemoveAgentFrom(screen);
    World::Current().clock.timeScale = 1;
    if (ChooseLevel(stageBefore)) screen.Init();
    return;
  }
  const Ref<SameHeuristicAgent> agent = PutAgentOn(screen);
  SameHeuristicAcademy& academy = agent->Object().Add<SameHeuristicAcademy>();
  academy.screen_ = &screen;
  academy.stageBefore_ = Root::Data().currentLevel.stage;
  agent->onFinished.Add(Ref(&academy), &SameHeuristicAcademy::OnFinished);
  academy.Reset();
}

void SameHeuristicAcademy::OnFinished(const std::shared_ptr<CustomSolverResult>&) { isLevelOver_ = true; }

void SameHeuristicAcademy::Tick() {
  if (std::exchange(isLevelOver_, false)) Reset();
}

void SameHeuristicAcademy::Reset() {
  const HeuristicScriptable& settings = HeuristicScriptable::Instance();
  const int last = std::min(settings.lastLevel, static_cast<int>(Root::Data().levelData.size()));
  // With firstLevel 5 and lastLevel 7 the calls give 5, 6, 7, 5.
  level_ = std::exchange(isFirst_, false) || level_ >= last ? settings.firstLevel : level_ + 1;
  LoadLevel();
}

void SameHeuristicAcademy::LoadLevel() {
  const HeuristicScriptable& settings = HeuristicScriptable::Instance();
  World::Current().clock.timeScale = std::clamp(settings.timeScale, 1.0f, 15.0f);
  if (!settings.isCurrentLevelPlay) ChooseLevel(level_ - 1);
  screen_->Init();
}
