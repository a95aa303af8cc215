/*
 * Answers what a LiveEvent is asked about the winning streak, and keeps no state: the length lives
 * in WinningStreak.
 */
#pragma once

#include "events/LiveEvent.h"

// The winning streak among the events.
class WinningStreakEvent : public LiveEvent {
 public:
  WinningStreakEvent();
  static void RegisterClasses();

  Task<> Open(From from) override;
  bool HasRow() const override;
  Row GetRow() const override;
  Opening Opens() const override;
  Sign GetSign() const override;
};
