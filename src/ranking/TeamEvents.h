/*
 * Keeps what is known of a team's chest and battle in one singleton and presents both as live
 * events. The events hold no copy: they read the singleton at each question, so a changed field
 * shows the next time somebody asks.
 */
#pragma once

#include "foundation/Singleton.h"
#include "outgame/LiveEvent.h"

// What a team plays for. What is known of it is kept here; there are no teams yet.
class TeamEvents : public Singleton<TeamEvents> {
 public:
  enum class BattleState : int { Unknown, HasUnrewardedEvent, OpenButNotJoined, OpenAndJoined, NotOpen };

  bool hasChest = false;
  // Starts as NotOpen, so there is no battle row until somebody sets another state.
  BattleState battle = BattleState::NotOpen;
  engine::Date battleEnd;
};

struct TeamChestQuestion {
  const char* screen = "CorletChestPopup";
};
struct TeamBattleQuestion {
  const char* screen = "TeamBattlePopup";
};

class TeamChest : public LiveEvent {
 public:
  TeamChest() : LiveEvent({"TeamChest", "Btn_TeamChestBanner", TeamChestQuestion{}.screen}) {}

  // The same text for good, so one chest cannot be told from the next by it.
  std::string Season() const override { return "TeamChest_"; }
  Task<> Open(From from) override;
  bool HasRow() const override { return TeamEvents::Instance().hasChest; }
  Row GetRow() const override;
  bool HasSign() const override { return false; }
  Sign GetSign() const override { return {.drawing = "chest_team_body"}; }
};

class TeamBattle : public LiveEvent {
 public:
  TeamBattle() : LiveEvent({"TeamRush", "Btn_TeamRushBanner", TeamBattleQuestion{}.screen}) {}

  // The end is part of the season, so a battle with another end counts as another season.
  std::string Season() const override { return "TeamRush_" + TeamEvents::Instance().battleEnd.Text(); }
  Task<> Open(From from) override;
  bool HasRow() const override;
  Row GetRow() const override;
  bool HasSign() const override { return false; }
  Sign GetSign() const override { return {}; }
};
