/*
 * Declares a live event that answers LiveEvent's questions about its row, sign, opening and guide
 * through overrides. It declares no data of its own, and only the sign's template name is settled
 * here.
 */
#pragma once

#include "events/LiveEvent.h"

// The weekday's mission among the events.
class WeekdayMission : public LiveEvent {
 public:
  WeekdayMission();
  static void RegisterClasses();

  void OnVisit() override;
  std::optional<engine::Date> End() const override;
  Task<> Open(From from) override;

  bool HasRow() const override;
  Row GetRow() const override;
  Opening Opens() const override;
  bool HasSign() const override;
  Sign GetSign() const override;
  const char* SignTemplate() const override { return "MissionSign"; }
  int OnTheWay() const override;
  void Arrive() override;

  bool IsGreetingDue() const override;
  std::optional<std::string> Guide() const override;
};
