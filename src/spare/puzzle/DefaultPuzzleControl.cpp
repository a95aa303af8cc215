/*
 * Passes what a game asks of the control on to the model, which stores it and then raises an
 * event, so listeners find the new state already in place. Setting a level also picks the colour
 * weights, by how often the player has failed it. Taps on blocks stay with the control and do not
 * reach the model.
 */
#include "spare/puzzle/DefaultPuzzleControl.h"

#include <fmt/format.h>

#include "analytics/AnalyticsHelper.h"
#include "player/Root.h"
#include "utilities/Define.h"

// ---- the model ----

void DefaultPuzzleModel::Init() {
  IsWindGravity = IsClearBlocker = false;
  TouchBlocker = true;
  TotalTouchCount = 0;
  CloudCount = 1;
  CurrentScoreInfo = {};
}

void DefaultPuzzleModel::SetLevelData(const Data::LevelData* levelData) try {
  // Cleared first, so that a failure leaves no level and no weights from the one before.
  CurrentLevel.reset();
  CurrentRate.clear();
  if (!levelData) throw MissingObject();
  CurrentLevel = *levelData;
  // Must follow the assignment above, for SetRate reads CurrentLevel.
  CurrentRate = SetRate();
  SpawnInfo.clear();
  for (const Data::SpawnInfo& rule : levelData->spawnInfo) SpawnInfo.push_back(rule.interval);
  onSetLevel(*CurrentLevel);
}
FAILS_WITH()

std::vector<int> DefaultPuzzleModel::SetRate() const {
  // With a dynamicRate of 3, fail counts 0 to 2 play the normal weights and 3 or more the easy
  // ones.
  if (Root::Data().CurrentEntry().record().failCount < CurrentLevel->dynamicRate) return CurrentLevel->rate;
  if (Define::IsDeploy && !Define::IsEditor)
    AnalyticsHelper::LogEvent("EasyModeLevel", fmt::format("Level_{}", CurrentLevel->stage + 1));
  return CurrentLevel->easyRate;
}

void DefaultPuzzleModel::SetBoosters(const BoosterSlots& useBoosters) {
  UseReadyItems = useBoosters;
  onSetBoosters(useBoosters);
}

void DefaultPuzzleModel::ActivateUseItem(UseItem item, bool isOn) {
  UseItemActivationDict[item] = isOn;
  onActiveUseItem(item, isOn);
}

// ---- the control ----

void DefaultPuzzleControl::InitBoard(const Data::LevelData* levelData) { model->SetLevelData(levelData); }

void DefaultPuzzleControl::OnClickBlock(Ref<BlockHandler>) {
  if (!isBlockChanging_ && !isTouchBlocker_) CoClickBlock();
}

Routine DefaultPuzzleControl::CoClickBlock() {
  IsOnTouchProcess = true;
  co_await NextFrame();
}

void DefaultPuzzleControl::OnClickUseItem(UseItem item) {
  // An item that was never switched reads as false here, so its first click turns it on.
  model->ActivateUseItem(item, !model->UseItemActivationDict[item]);
}

void DefaultPuzzleControl::SetReadyItems(const BoosterSlots& useBoosters) { model->SetBoosters(useBoosters); }
