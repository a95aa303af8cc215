/*
 * Gives the solver manager its row of titles and the handler that plays on the play screen, then
 * offers developers a switch there; no run is started yet.
 */
#include "autoplay/AutoplayRoom.h"

#include "autoplay/CustomSolverHandler.h"
#include "autoplay/CustomSolverResult.h"
#include "autoplay/SameHeuristicAcademy.h"
#include "autoplay/SolverManager.h"
#include "debug/CheatManager.h"
#include "play/IngameMain.h"

void StartAutoplay() {
  SolverManager& manager = SolverManager::Instance();
  manager.sheetHeader = std::make_shared<CustomSolverHeader>();
  manager.SetSolverHandler(std::make_shared<CustomSolverHandler>());
  CheatManager::Instance().Offer<IngameMain>({{"Play by itself", SameHeuristicAcademy::Toggle}});
}
