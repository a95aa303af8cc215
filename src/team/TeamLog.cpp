/*
 * Sends one analytics event per call, with team figures joined by slashes: a count of 2, members
 * at levels 10 and 25 and a minimum of 5 give 2/35/5/Open.
 */
#include "team/TeamLog.h"

#include "analytics/AnalyticsHelper.h"
#include "engine/data/EnumName.h"
#include "platform/Profile.h"

void TeamLogHelper::SendTeamLog(TeamLogAction action, const Team& team, const std::string& actionFrom) {
  int levels = 0;
  for (const auto& [id, member] : team.Members) levels += member.Level;
  AnalyticsHelper::LogEvent(
      "User_Teamevent", engine::NameOf(action), team.Name, team.UId,
      fmt::format("{}/{}/{}/{}", team.CurrentMemberCount, levels, team.MinLevel, team.IsClosed ? "Closed" : "Open"),
      Profile::LastStageName(), actionFrom);
}
