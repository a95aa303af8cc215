/*
 * Declares the event shop as a LiveEvent: its overrides tell the lobby when it ends, what its row
 * and sign show and when it greets, while the shop's data stays in EventShopManager.
 */
#pragma once

#include "events/LiveEvent.h"

// The shop that takes bears, for as long as it sells.
class EventShop : public LiveEvent {
 public:
  EventShop();
  static void RegisterClasses();

  void OnVisit() override;
  std::optional<engine::Date> End() const override;
  std::string Season() const override;
  bool CountsSign() const override { return true; }
  Task<> Open(From from) override;

  bool HasRow() const override;
  Row GetRow() const override;
  Opening Opens() const override;
  Sign GetSign() const override;
  int OnTheWay() const override;
  void Arrive() override;

  bool IsGreetingDue() const override;
  std::optional<std::string> Guide() const override { return ""; }

 private:
  Task<> AskServer() override;
};
