#pragma once

#include <string>

#include "events/LiveEvent.h"

// What a team plays for. Its server is asked whenever the player comes to the lobby, when a season ends, and at a tap
// on the sign, which tells that it waits.
class TeamEvent : public LiveEvent {
 public:
  explicit TeamEvent(Names names);

  void OnVisit() override;
  Task<> Open(From from) override;
  Opening Opens() const override;

 protected:
  virtual Task<> Ask() = 0;
  // What has its turn now that the server has been asked.
  virtual Task<> Show() = 0;
  // What it tells by itself; nothing unless a greeting is due.
  virtual Task<> Greet() = 0;

  static bool IsOpen();
  // No server can be asked.
  static bool IsOffline();
  bool IsWaiting() const { return isWaiting_; }

 private:
  bool isWaiting_ = false;
};
