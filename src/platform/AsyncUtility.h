#pragma once

#include <functional>
#include <string>

#include "foundation/Host.h"

namespace platform {

// Hears how much of some work is done, from 0 to 1. An empty one hears nothing.
using Progress = std::function<void(float done)>;

inline void Report(const Progress& progress, float done) {
  if (progress) progress(done);
}
// Hears of one of `count` equal steps as a part of the whole.
Progress StepOf(Progress progress, int index, int count);

// Long work in steps that leaves the frames their time.
class AsyncUtility {
 public:
  using Step = std::function<RaisingTask<>(int index)>;

  // Calls `callback` with 0 to `count` - 1, each when the one before has ended. A step that would begin more than
  // `longTaskTime` seconds after the last wait lets a frame pass first. One that throws ends the run with Fail.
  static Task<int> RunActions(std::string logName, int count, Step callback, float longTaskTime = 0.1f);
};

}  // namespace platform
using platform::AsyncUtility;
using platform::Progress;
