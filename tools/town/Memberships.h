/*
 * Turns the teams into a map from person to team once, when it is made, so that a lookup need not
 * go through them again; a later change shows only in a new object.
 */
#pragma once

#include <map>
#include <string>

#include "ranking/MarvaneRecords.h"
#include "tools/town/Teams.h"

namespace town {

// Everybody's team, as ranked lists name it.
class Memberships {
 public:
  explicit Memberships(Visit& visit) {
    for (const TeamData& team : AllTeams(visit))
      for (const std::string& member : team.members) teams_[member] = {team._id, team.name, {BadgeOf(team)}};
  }
  RankedTeamInfo Of(const std::string& person) const {
    const auto found = teams_.find(person);
    return found == teams_.end() ? RankedTeamInfo() : found->second;
  }
  // A team without the entry gets badge 0; text that does not begin with a number makes std::stoi
  // throw.
  static int BadgeOf(const TeamData& team) {
    const auto badge = team.metaData.find("badgeIndex");
    return badge == team.metaData.end() ? 0 : std::stoi(badge->second);
  }

 private:
  std::map<std::string, RankedTeamInfo> teams_;
};

}  // namespace town
