/*
 * Measures the frame that follows a won level, with analytics, the wallet and the game log all
 * called before the world steps once. Preferences are opened in a scratch folder first, then the
 * services start and get some frames to settle, and only then does the timed loop begin.
 * Afterwards the usual preferences are opened again and the folder is removed.
 */
#include <filesystem>

#include "analytics/ActionEventManager.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/StartAnalytics.h"
#include "benchmarks/Bench.h"
#include "config/Configuration.h"
#include "engine/data/Preferences.h"
#include "foundation/TSNLogger.h"
#include "gamelog/LogHelper.h"
#include "gamelog/LogItemState.h"
#include "gamelog/LogRecords.h"
#include "platform/Module.h"
#include "platform/Platform.h"
#include "platform/PlatformContext.h"
#include "wallet/Wallet.h"

// All that is told and kept in the frame that wins a level, on a device that keeps no log.
static void WinLevel(benchmark::State& state) {
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / "garden-bench";
  // A run that broke off may have left its preferences here.
  std::filesystem::remove_all(folder);
  engine::Preferences::Open(folder / "preferences.db");
  TSNLogger::SetCurrentLogLevel(LogLevel::Silent);
  {
    // The block ends the world's life before the preferences are switched and their folder is
    // deleted.
    engine::World world;
    Configuration::Set<std::string>("EventLogUrl", "http://nowhere.invalid");
    StartAnalytics();
    LogItemState::Start();
    Module::AddModuleContext(std::make_unique<PlatformContext>());
    Platform::InitAsync().Forget();
    // InitAsync is not awaited, so it gets 20 steps of 0.1 s, two seconds of game time, to get on.
    for (int frame = 0; frame < 20; ++frame) world.Step(0.1);
    int level = 0;
    for (auto _ : state) {
      // Each iteration wins the next level, from 1 upwards, so no stage is reported twice.
      AnalyticsHelper::StartStageEvent("level", ++level);
      AnalyticsHelper::EndStageEvent(true, 3, 0.5f, level);
      ActionEventManager::AddValue("AEO_LEVEL", 1);
      Wallet::Gain("star", 3);
      LogHelper::CustomMercanLog(LogHelper::GetTransactionId(), LogHelperDataSource::Status::Earn,
                                 LogHelperDataSource::Where::StarChest, "lumicoin", 20);
      LogHelper::CustomClearInfoLog({.clearNumber = "1",
                                     .stars = "0_3",
                                     .narrowness = "0.5",
                                     .moves = "20_0_15_5",
                                     .missions = "PUMPKIN_5_0",
                                     .continueCount = "0",
                                     .score = "900"});
      world.Step(1 / 60.0);
    }
  }
  engine::Preferences::Open();
  std::filesystem::remove_all(folder);
  AtMost(state, 0.5);
}
BENCHMARK(WinLevel)->Unit(benchmark::kMillisecond)->Iterations(1500);
