/*
 * Carries a run through the play screen. StartLevel chooses the level; StartSolver then starts
 * BeginLevel, which waits for the scenes to settle, enters the play scene if needed and sets a
 * seeded agent to work. When the agent has finished, OnFinished passes its result to
 * SolverManager. StopSolver takes the agent away and returns to the lobby.
 */
#include "autoplay/CustomSolverHandler.h"

#include <fmt/format.h>

#include "autoplay/AgentOnScreen.h"
#include "autoplay/SameHeuristicAgent.h"
#include "autoplay/SolverManager.h"
#include "config/Configuration.h"
#include "foundation/TSNLogger.h"
#include "play/IngameMain.h"
#include "player/PlannerBuild.h"
#include "player/Root.h"
#include "puzzle/control/HeuristicScriptable.h"
#include "ui/screens/SceneUIManager.h"

int CustomSolverHandler::GetLastLevelIndex() { return PlannerBuild::LastLevelNumber(); }
std::string CustomSolverHandler::GetGoogleSheetId() { return Configuration::Get<std::string>("SheetDocumentId", {}); }

bool CustomSolverHandler::StartLevel(int levelIndex) {
  TSNLogger::Log(fmt::format("Solver >>> StartLevel: {}", levelIndex));
  // When the current level is to be played, the requested number is ignored and only the presence
  // of a stage is checked. Otherwise level 1 becomes index 0 for ChooseLevel.
  return HeuristicScriptable::Instance().isCurrentLevelPlay ? Root::Data().currentLevel.stage >= 0
                                                            : ChooseLevel(levelIndex - 1);
}

// ---- the play screen ----

static Ref<IngameMain> PlayScreen() {
  const Ref<UIBase> screen = SceneUIManager::Instance()->GetUIBase("IngameMain");
  return screen ? screen->Object().Get<IngameMain>() : Ref<IngameMain>();
}

static bool IsPlayScene() { return SceneUIManager::Instance()->CurrentSceneName() == "IngameV2"; }

// No scene is on its way, and in the play scene its screen stands.
static bool IsAtRest() { return !SceneUIManager::Instance()->isSceneChanging && (!IsPlayScene() || PlayScreen()); }

static void Leave() { ChangeLobbyScene({.isClear = true}).Forget(); }

// ---- a play ----

static void OnFinished(const std::shared_ptr<CustomSolverResult>& result) {
  SolverManager& run = SolverManager::Instance();
  // Filled in from the run before the report below, while the run still stands at this level.
  result->levelIndex = run.CurrentLevelIndex();
  run.OnLevelFinished(result->isCleared, result);
}

// A run may be stopped while the play scene loads, and the next one may begin meanwhile.
static Task<> BeginLevel(int runNumber) {
  const SolverManager& run = SolverManager::Instance();
  // Being active is not enough, since that may be a newer run; the number tells them apart.
  const auto isCurrent = [&] { return run.IsActive() && run.RunNumber() == runNumber; };
  co_await Until(IsAtRest);
  if (isCurrent() && !IsPlayScene()) {
    ChangePlayScene({.course = Course::Measured()}).Forget();
    co_await Until(IsAtRest);
  }
  if (!isCurrent()) {
    // Makes up for the leaving that StopSolver skips while a scene is changing. If another run is
    // active, the scene stays for it.
    if (!run.IsActive() && IsPlayScene() && IsAtRest()) Leave();
    co_return;
  }
  const Ref<IngameMain> screen = PlayScreen();
  const Ref<SameHeuristicAgent> agent = PutAgentOn(*screen);
  agent->onFinished.Add(OnFinished);
  // The seed depends on level and play number, so repeated plays of one level get different
  // arguments.
  agent->Seed(run.CurrentLevelIndex(), run.CurrentPlayNumber());
  screen->StartAgent(run.MovesFor(Root::Data().currentLevel.touchLimit));
}

void CustomSolverHandler::StartSolver() {
  TSNLogger::Log("Solver >>> Start");
  BeginLevel(SolverManager::Instance().RunNumber()).Forget();
}

void CustomSolverHandler::StopSolver() {
  // Done before the screen is looked for, so the speed is normal again even when there is none.
  World::Current().clock.timeScale = 1;
  if (const Ref<IngameMain> screen = PlayScreen()) {
    RemoveAgentFrom(*screen);
    if (IsAtRest()) Leave();
  }
}
