#pragma once

#include <deque>
#include <functional>

#include "foundation/Host.h"

// Puts specials on the board, once the board has room for them.
class BoosterChain {
 public:
  BoosterChain(std::function<Routine()> routine, std::function<bool()> runnableChecker);

  bool IsRunnable() const;
  // Calling it starts the work.
  const std::function<Routine()>& GetRoutine() const { return routine_; }

 private:
  std::function<Routine()> routine_;
  std::function<bool()> runnableChecker_;
};

// Those that still wait, the oldest first. One that cannot run holds back all behind it.
class BoosterChainContainer {
 public:
  void AddBoosterChain(BoosterChain booster) { boosters_.push_back(std::move(booster)); }
  bool HasBoosterChain() const { return !boosters_.empty(); }
  // Takes the next one out if it can run now.
  bool TryRunNextChain(std::function<Routine()>& nextRoutine);

 private:
  std::deque<BoosterChain> boosters_;
};
