/*
 * Runs numbered steps one after another, logs how long they take and lets a frame pass when too
 * much time has gone by; StepOf turns one step's progress into a share of the whole. Times are
 * seconds of the world's real clock.
 */
#include "platform/AsyncUtility.h"

#include <fmt/format.h>

#include "engine/data/Date.h"
#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"

namespace platform {

namespace {

double Now() { return World::Current().clock.Real(); }
std::string Since(double start) { return engine::TimeSpan::OfSeconds(Now() - start).Text(); }

}  // namespace

Progress StepOf(Progress progress, int index, int count) {
  // Empty stays empty, so that Report can still tell that nobody listens.
  if (!progress) return {};
  // Step 1 of 4, half done, reports (1 + 0.5) / 4 = 0.375.
  return [=](float done) { progress((static_cast<float>(index) + done) / static_cast<float>(count)); };
}

Task<int> AsyncUtility::RunActions(std::string logName, int count, Step callback, float longTaskTime) {
  const double start = Now();
  double lastWait = start;
  for (int i = 0; i < count; ++i) {
    // Checked between steps only; a long step is not cut short. With a limit of 0.1 and steps of
    // 0.04 seconds, the frame passes before step 3, at 0.12.
    if (Now() - lastWait > longTaskTime) {
      TSNLogger::Log(fmt::format("RunActions: {}: {}: overtime: {}", logName, i, Since(lastWait)));
      co_await NextFrame();
      // Taken after the frame, so its own length does not count against the next steps.
      lastWait = Now();
    }
    const double stepStart = Now();
    TSNLogger::Log(fmt::format("RunActions: {}: START {}", logName, i));
    co_await callback(i);
    TSNLogger::Log(
        fmt::format("RunActions: {}: END {}: Elapsed: {}, Total: {}", logName, i, Since(stepStart), Since(start)));
  }
  TSNLogger::Log(fmt::format("RunActions: {}: END ALL : {}", logName, Since(start)));
  co_return Success;
}

}  // namespace platform
