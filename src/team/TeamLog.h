#pragma once

#include <boost/describe.hpp>
#include <string>

#include "team/TeamRecords.h"

enum class TeamLogAction : int {
  Join,
  Leave,
  Decline,
  Kick,
  Promote,
  Edit,
  Create,
  Chat,
  Ask_Lives,
  Help,
  Team_reward
};
BOOST_DESCRIBE_ENUM(TeamLogAction, Join, Leave, Decline, Kick, Promote, Edit, Create, Chat, Ask_Lives, Help,
                    Team_reward)

// Tells the event log what the player has done in which team, and where that began: "User_Teamevent".
struct TeamLogHelper {
  static void SendTeamLog(TeamLogAction action, const Team& team, const std::string& actionFrom = {});
};
