/*
 * Offers a fixed row of stage jumps that belong to no object. Each gives the wallet an amount
 * limited by the level data, then refreshes the lobby if there is one and reports the level now
 * open.
 */
#include "debug/StageClearCheat.h"

#include <fmt/format.h>

#include <algorithm>

#include "debug/CheatManager.h"
#include "foundation/TSNLogger.h"
#include "lobby/LobbyMain.h"
#include "player/PathProgress.h"
#include "player/Root.h"
#include "ui/widgets/MessageSystem.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

// The wallet's "levelcontrol" opens the levels; the lobby shows it at once, and a message in front of the panel.
static void ClearToStage(int stage) {
  const auto& levels = Root::Data().levelData;
  if (levels.empty())
    return void(TSNLogger::LogWarning("StageClearCheat :: levelData 가 비어있어 처리할 수 없습니다."));
  // With 120 levels, stage 150 gives 119 and stage 100 stays 100. The check for empty data keeps
  // this from becoming -1.
  const int amount = std::min(static_cast<int>(levels.size()) - 1, stage);
  Wallet::Gain(Item::LevelControl, amount);
  TSNLogger::Log(fmt::format("StageClearCheat :: levelcontrol {0} 지급 -> Stage {0} 까지 클리어 처리 (요청값 {1})",
                             amount, stage));
  if (const auto lobby = World::Current().FindFirst<LobbyMain>()) lobby->Refresh(true);
  // Once the last level is won there is no next one, so the number stops at the count of levels.
  MessageSystem::Instance()->ShowMessage(
      fmt::format("Level {} is open.", std::min(PathProgress::LastLevel() + 1, static_cast<int>(levels.size()))));
}

void OfferStageClearCheats() {
  std::vector<CheatInfo> table;
  for (const int stage : {10, 25, 100, 150, 200, 300})
    table.push_back({fmt::format("Clear to Stage {}", stage), [stage] { ClearToStage(stage); }});
  CheatManager::Instance().OfferAlways(std::move(table));
}
