#pragma once

#include <boost/describe.hpp>
#include <optional>
#include <string>
#include <vector>

#include "events/team/TeamEventMessages.h"
#include "wallet/Goods.h"

enum class TeamBattleEventState : int { Unknown, HasUnrewardedEvent, OpenButNotJoined, OpenAndJoined, NotOpen };
BOOST_DESCRIBE_ENUM(TeamBattleEventState, Unknown, HasUnrewardedEvent, OpenButNotJoined, OpenAndJoined, NotOpen)

// A team or a member in the table, with what its place brings.
struct BattlePlace {
  std::string id, name;
  int point = 0, rank = 0;
  int badgeIndex = 0;           // of a team
  bool canParticipate = false;  // of a member
  Goods reward;
};

// What is known of the team battle: the present one, or one that is over and whose share waits. That comes first.
struct TeamBattleEventData {
  enum class Current { Unknown, HasUnrewardedEvent, NotOpen, Open };

  Current current = Current::Unknown;
  std::string EventId, JoinedMyTeamId;
  std::optional<OngoingEvent> CurrentOngoingEventInfo;
  std::vector<BattlePlace> JoinedTeams, MyTeamMembers;  // best first
  bool isShareTaken = false;                            // or refused: nothing more is due

  void UpdateWithOngoing(const GetOngoingResponse& answer);
  void UpdateWithClickBattle(const ClickBattleResponse& answer, const std::string& teamId);

  TeamBattleEventState EventState() const;
  const BattlePlace* MyTeamInfo() const;
  const BattlePlace* FindMember(const std::string& userId) const;
  // What each member gets of the team's reward, in coins.
  int Share() const;
  // Whether it waits for him.
  bool HasShare(const std::string& userId) const;
};
