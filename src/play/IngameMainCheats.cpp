// How developers get past levels without playing them.

#include "platform/CheatWrapper.h"
#include "play/IngameMain.h"
#include "puzzle/level/PlannerBuild.h"
#include "puzzle/level/Root.h"
#include "rewards/Present.h"
#include "rewards/RewardBadges.h"
#include "session/Director.h"
#include "wallet/Wallet.h"

void IngameMain::OnCheatStarClear(int cheatStarCount) {
  if (CheatWrapper::CanUseCheatFunctions()) OnClear({.star = cheatStarCount}, 0, {});
}

void IngameMain::OnCheatClearLevels(int count) {
  if (!CheatWrapper::CanUseCheatFunctions() || Director::Instance().IsChampionsLeague) return;
  Data::Root& root = Root::Data();
  const int first = root.currentLevel.stage, next = first + count;
  if (next >= PlannerBuild::LastLevelNumber()) return;
  for (int stage = first; stage <= next; ++stage) {
    Data::LevelRecordData& entry = root.levelData.at(static_cast<std::size_t>(stage));
    entry.record().locked = false;
    if (stage < next) {
      entry.record().isClear = true;
      entry.record().failCount = 0;
      entry.record().starCount = 3;
      if (!Present::IsStarChestFull()) Wallet::Gain("star", 3, "CheatClear");
    }
    entry.SaveContext();
  }
  RewardBadges::CheckBadges();
  if (ChooseLevel(next)) Init();
}
