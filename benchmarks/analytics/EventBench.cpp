/*
 * Times a single LogEvent call, after services, analytics and platform have been started in turn.
 * The world stands still during the timed loop, so work left for a later frame would not count.
 */
#include "analytics/AnalyticsHelper.h"
#include "analytics/StartAnalytics.h"
#include "benchmarks/Bench.h"
#include "config/Configuration.h"
#include "engine/data/Preferences.h"
#include "engine/services/StandIns.h"
#include "foundation/TSNLogger.h"
#include "platform/FirebaseInitializer.h"
#include "platform/Module.h"
#include "platform/Platform.h"
#include "platform/PlatformContext.h"

// An event to the three services that hear of it, on a device that keeps no log.
static void LogEvent(benchmark::State& state) {
  engine::Preferences::Open();
  engine::Services::Reset();
  // The cast is unchecked and needs cloud to hold a CloudStandIn.
  static_cast<engine::CloudStandIn&>(*engine::Services::Current().cloud).isAvailable = true;
  TSNLogger::SetCurrentLogLevel(LogLevel::Silent);
  engine::World world;
  Configuration::Set<std::string>("EventLogUrl", "http://nowhere.invalid");
  FirebaseInitializer::Init();
  StartAnalytics();
  Module::AddModuleContext(std::make_unique<PlatformContext>());
  Platform::InitAsync().Forget();
  // Nobody awaits InitAsync, so two seconds of game time, 20 steps of 0.1, give it frames to go on
  // in.
  for (int frame = 0; frame < 20; ++frame) world.Step(0.1);
  for (auto _ : state)
    AnalyticsHelper::LogEvent("level_end", ANALYTICS_TYPE::ALL, {{"level_name", "12"}, {"value", 1.5}});
  AtMost(state, 50);
}
BENCHMARK(LogEvent)->Unit(benchmark::kMicrosecond)->Iterations(10000);
