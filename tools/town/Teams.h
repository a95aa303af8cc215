#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "team/TeamMessages.h"
#include "tools/town/Service.h"

namespace town {

constexpr int teamCapacity = 50;

// Whoever can be in a team: a player at one of the games, or one of the town's people.
struct Mate {
  std::string id, name;
  int score1 = 0, score2 = 0;  // the last level and the crowns
  std::map<std::string, std::string> metaData;
  bool isPlayer = true;
};
// One who is not known yet is a player without a name.
Mate FindMate(Visit& visit, const std::string& id);

// The ranks in their order; 0 is nobody.
enum class Rank { None, Awaiting, Member, CoLeader, Leader };
Rank RankOf(Visit& visit, const std::string& team, const std::string& person);
// Of which he is a member; empty for nobody's.
std::string TeamOf(Visit& visit, const std::string& person);
std::optional<TeamData> FindTeam(Visit& visit, const std::string& id);
// He was removed from it.
bool IsBarred(Visit& visit, const std::string& team, const std::string& person);
std::vector<std::string> MembersOf(Visit& visit, const std::string& team);

// Makes the town's teams when somebody first asks for them.
void EnsureTeams(Visit& visit);
// All of them, with their members.
std::vector<TeamData> AllTeams(Visit& visit);

// What these give is the reason against it; empty when it is done.
std::string Join(Visit& visit, const std::string& team, const std::string& person);
std::string Accept(Visit& visit, const std::string& team, const std::string& person);
void Refuse(Visit& visit, const std::string& team, const std::string& person);
// Whether the townspeople of a closed team take those who ask.
bool Welcomes(const std::string& team);

}  // namespace town
