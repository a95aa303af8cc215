/*
 * Keeps the automatic player as an object below the play screen, and clears away what stands there
 * before it makes a new one.
 */
#include "autoplay/AgentOnScreen.h"

#include "autoplay/SameHeuristicAgent.h"
#include "play/IngameMain.h"
#include "puzzle/control/PuzzleCtrl.h"

void RemoveAgentFrom(IngameMain& screen) {
  for (const Ref<SameHeuristicAgent>& agent : screen.Object().GetBelow<SameHeuristicAgent>())
    World::Current().DestroyNow(agent->Object());
}

Ref<SameHeuristicAgent> PutAgentOn(IngameMain& screen) {
  RemoveAgentFrom(screen);
  SceneObject& object = World::Current().Make("Agent", &screen.Object());
  SameHeuristicAgent& agent = object.Add<SameHeuristicAgent>();
  agent.puzzleCtrl = World::Current().FindFirst<PuzzleCtrl>();
  // The screen is given the object, while the caller gets the component on it.
  screen.SetAgent(&object);
  return &agent;
}
