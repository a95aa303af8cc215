#include "debug/ScreenCheats.h"

#include "debug/CheatManager.h"
#include "play/IngameMain.h"

void OfferScreenCheats() {
  CheatManager::Instance().Offer<IngameMain>({
      {"Win with 1 star", [](IngameMain& play) { play.OnCheatStarClear(1); }},
      {"Win with 2 stars", [](IngameMain& play) { play.OnCheatStarClear(2); }},
      {"Win with 3 stars", [](IngameMain& play) { play.OnCheatStarClear(3); }},
      {"Win 10 levels", [](IngameMain& play) { play.OnCheatClearLevels(10); }},
      {"Next level", &IngameMain::OnEditClear},
  });
}
