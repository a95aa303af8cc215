/*
 * Passes each call on to an inner handler and adds a callback after StopSolver. Neither the
 * handler nor the callback is checked before use, so both have to be given.
 */
#pragma once

#include <functional>
#include <memory>

#include "autoplay/ISolverHandler.h"

// Another handler whose run is the program's only business: somebody hears when it ends.
class OrvikSolverHandler final : public ISolverHandler {
 public:
  OrvikSolverHandler(std::shared_ptr<ISolverHandler> internalHandler, std::function<void()> onStopSolver)
      : internalHandler_(std::move(internalHandler)), onStopSolver_(std::move(onStopSolver)) {}

  int GetLastLevelIndex() override { return internalHandler_->GetLastLevelIndex(); }
  bool StartLevel(int levelIndex) override { return internalHandler_->StartLevel(levelIndex); }
  void StartSolver() override { internalHandler_->StartSolver(); }
  // The inner handler stops first, so its work has ended when the callback runs. If stopping
  // throws, the callback is not called.
  void StopSolver() override {
    internalHandler_->StopSolver();
    onStopSolver_();
  }
  std::string GetGoogleSheetId() override { return internalHandler_->GetGoogleSheetId(); }

 private:
  const std::shared_ptr<ISolverHandler> internalHandler_;
  const std::function<void()> onStopSolver_;
};
