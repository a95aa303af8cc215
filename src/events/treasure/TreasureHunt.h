/*
 * Fits the treasure hunt into the interface that live events share; it has no fields of its own
 * and answers from the manager's state.
 */
#pragma once

#include "events/LiveEvent.h"

// The treasure hunt among the events: new stars find pieces of its map.
class TreasureHunt : public LiveEvent {
 public:
  TreasureHunt();
  static void RegisterClasses();

  void OnVisit() override;
  std::optional<engine::Date> End() const override;
  std::string Season() const override;
  bool CountsSign() const override { return true; }
  Task<> Open(From from) override;

  bool HasRow() const override;
  Row GetRow() const override;
  Opening Opens() const override;
  bool HasSign() const override;
  Sign GetSign() const override;
  int OnTheWay() const override;
  // Clears the flag behind OnTheWay(), after which the sign counts every found piece.
  void Arrive() override;

  bool IsGreetingDue() const override;
  std::optional<std::string> Guide() const override { return ""; }

 private:
  Task<> AskServer() override;
};
