#pragma once

#include "engine/data/Date.h"
#include "foundation/Singleton.h"

// What a team plays for. What is known of it is kept here; there are no teams yet.
class TeamEvents : public Singleton<TeamEvents> {
 public:
  enum class BattleState : int { Unknown, HasUnrewardedEvent, OpenButNotJoined, OpenAndJoined, NotOpen };

  bool hasChest = false;
  BattleState battle = BattleState::NotOpen;
  engine::Date battleEnd;
};

struct TeamChestQuestion {
  const char* screen = "CorletChestPopup";
};
struct TeamBattleQuestion {
  const char* screen = "TeamBattlePopup";
};
