/*
 * Holds the table of questions for the team server and turns its answers into the game's own
 * records. Each row ties a path to the refusals that may come back from it, and `Ask` looks a
 * refusal up there to choose the error code. `ReadTeam` takes the whole way: it asks through the
 * `read` row, then builds the result with `ToTeam` and `ToMember`, which leans on `ToRank`. The
 * rows live at namespace scope because `Ask` is a coroutine that keeps only a pointer to its row
 * and reads it again after the answer arrives.
 */
#include "team/TeamRequests.h"

#include <algorithm>
#include <array>

#include "engine/data/Text.h"

namespace TeamRequests {

using enum DBErrorCode;

// The server says the same in different words, and means different things by the same ones.
const Row<TeamListRequest, TeamListResponse> list{"/teams/list", {{"Invalid input", InvalidInput}}};
// `Ask` compares a reason as a whole and by exact case, so the capitals here matter: "invalid
// input", as `update` spells it, would match nothing in this row and come out as `UnknownError`.
const Row<TeamCreateRequest, TeamCreateResponse> create{"/teams/create",
                                                        {{"Invalid input", InvalidInput},
                                                         {"Error Some teams have already joined", AlreadyHasJoinedTeam},
                                                         {"Error in Create New Team", ServerError}}};
const Row<TeamUpdateRequest, TSBSResponse> update{"/teams/update",
                                                  {{"invalid input", InvalidInput},
                                                   {"user not found", NotExistUserID},
                                                   {"not authorized", NoAuthority},
                                                   {"team id not matched", NotExistTeamID},
                                                   {"Error updateTeam", ServerError}}};
const Row<TeamReadInfoRequest, TeamReadInfoResponse> read{
    "/teams/read", {{"Invalid input", InvalidInput}, {"Team Not Found", NotExistTeamID}}};
// Both kinds of invalid input end in one code, so a caller cannot tell a bad team type from any
// other bad field.
const Row<TeamMemberCreateRequest, TSBSResponse> createMember{
    "/teams/members/create",
    {{"team not found", NotExistTeamID},
     {"invalid input", InvalidInput},
     {"invalid type (Open or Private)", InvalidInput},
     {"already a registered member.", AlreadyExistUID},
     {"There is a limit on the number of team members.", TeamIsFull},
     {"user level smaller than the required level", LevelIsNotEnough},
     {"user is included in the blacklist.", KickedMemberID},
     {"x-consumer-username is null", NotExistUserID},
     {"error in createMember", ServerError}}};
const Row<TeamMemberScoreUpdateRequest, TSBSResponse> updateScore{"/teams/members/updateScore",
                                                                  {{"invalid input", InvalidInput},
                                                                   {"team not found", NotExistTeamID},
                                                                   {"user not found", NotExistUserID},
                                                                   {"error in updateMemberScore", ServerError}}};
// "already a registered member." becomes `AlreadyHasJoinedTeam` here but `AlreadyExistUID` in
// `createMember`, so the rows cannot share one list of reasons.
const Row<TeamMemberRankUpdateRequest, TSBSResponse> updateRank{
    "/teams/members/updateRank",
    {{"invalid input", InvalidInput},
     {"invalid input : Only Member or Co-Leader can be entered in the rank field", InvalidInput},
     {"not authorized", NoAuthority},
     {"team not found", NotExistTeamID},
     {"user not found", NotExistUserID},
     {"There is a limit on the number of team members.", TeamIsFull},
     {"not a member of the team.", UserNotJoinTeam},
     {"already a registered member.", AlreadyHasJoinedTeam},
     {"error in updateMemberRank", ServerError}}};
const Row<TeamMemberMetaDataUpdateRequest, TSBSResponse> updateMetaData{
    "/teams/members/updateMetaData",
    {{"invalid input", InvalidInput},
     {"user not found", NotExistUserID},
     {"error in updateMemberMetaData", ServerError}}};
// "user not found." ends in a full stop here and in `readMember`, but not in `updateScore`,
// `updateRank` or `updateMetaData`. The stop is part of the match.
const Row<TeamMemberDeleteRequest, TeamMemberDeleteResponse> deleteMember{
    "/teams/members/delete",
    {{"invalid input", InvalidInput},
     {"not authorized", NoAuthority},
     {"user not found.", NotExistUserID},
     {"error in deleteMember", ServerError},
     {"error in getTeamScoreByMembers", ServerError}}};
const Row<MyTeamMemberReadRequest, TeamMemberReadInfoResponse> readMember{
    "/teams/members/read",
    {{"invalid input", InvalidInput}, {"user not found.", NotExistUserID}, {"error in readMember", ServerError}}};
const Row<RefuseJoinRequest, TSBSResponse> refuseJoin{"/teams/members/refuseJoin",
                                                      {{"invalid input", InvalidInput},
                                                       {"not authorized", NoAuthority},
                                                       {"not awaiting user", NotAwaitingUser},
                                                       {"server error", ServerError}}};
// No reason here leads to `ServerError`; a refusal outside these three reaches the caller as
// `UnknownError`.
const Row<GetTeamByUIdRequest, TeamResponse> getTeamByUId{"/teams/getTeamByUId",
                                                          {{"Invalid input", InvalidInput},
                                                           {"firebase team not found", FirebaseTeamNotFound},
                                                           {"user in team", AlreadyHasJoinedTeam}}};
const Row<TeamChangeLeaderRequest, TSBSResponse> changeLeader{"/teams/changeLeader",
                                                              {{"invalid input", InvalidInput},
                                                               {"not authorized", NoAuthority},
                                                               {"not awaiting user", NotAwaitingUser},
                                                               {"server error", ServerError}}};

// ---- records ----

static int NumberIn(const std::map<std::string, std::string>& metaData, const std::string& name, int otherwise) {
  const auto found = metaData.find(name);
  // A missing entry and one that does not parse as a number both give `otherwise`, so a badge
  // index that cannot be read becomes 1 and a help count 0.
  return found == metaData.end() ? otherwise : engine::ParseInt(found->second).value_or(otherwise);
}

// `Members` is left empty, for `ReadTeam` to fill. The capacity is a parameter because the answer
// carries it beside the team, not within it.
Team ToTeam(const TeamData& data, int capacity) {
  // Designated initializers must keep the order in which `Team` declares its fields, so moving a
  // field there means moving it here.
  return {.UId = data._id,
          .Name = data.name,
          .BadgeIndex = NumberIn(data.metaData, "badgeIndex", 1),
          .Description = data.description,
          .MinLevel = data.requiredLevel,
          .IsClosed = data.type == TeamWords::Closed,
          .MaxMemberCount = capacity,
          .CurrentMemberCount = static_cast<int>(data.members.size()),
          .BlackList = data.blacklist,
          .MetaData = data.metaData,
          .Country = data.country};
}

// Level and crowns arrive as the two scores, while the help count is text among the metadata. That
// text also stays in `MetaData`, so changing `HelpCount` later leaves the copy there as it was.
TeamMember ToMember(const TeamMemberData& data) {
  return {.HelpCount = NumberIn(data.metaData, "helpCount", 0),
          .UserId = data.userID,
          .UserName = data.name,
          .Level = data.score1,
          .Crown = data.score2,
          .TeamId = data.teamId,
          .Rank = ToRank(data.rank),
          .PendingTeamList = data.waitingTeams,
          .MetaData = data.metaData,
          .Common = {data.commonInt, data.commonFloat, data.commonString}};
}

// The id is taken by value so that the coroutine owns it while it waits for the server.
Task<DBResult<Team>> ReadTeam(std::string teamId) {
  const auto [error, answer] = co_await Ask(&read, {std::move(teamId)});
  // Silence and refusal both leave here with the code that `Ask` chose, before any of the answer
  // is converted.
  if (error != None) co_return DBResult<Team>{error};
  DBResult<Team> result{None, ToTeam(answer.team, answer.capacity)};
  // Keyed by user id: if an id came twice, the later record would replace the earlier.
  // `CurrentMemberCount` does not follow this map; it was counted in `ToTeam` from the team's own
  // member list.
  for (const TeamMemberData& member : answer.members) result.data.Members[member.userID] = ToMember(member);
  co_return result;
}

// The position of a word is the value of its `MemberRank`: `TeamWords::CoLeader` stands at 3, as
// `MemberRank::CoLeader` does. Both conversions rest on this, so a rank added or moved in the enum
// needs the same change here, and a new size.
static constexpr std::array<std::string_view, 5> rankWords = {"", TeamWords::Awaiting, TeamWords::Member,
                                                              TeamWords::CoLeader, TeamWords::Leader};

MemberRank ToRank(std::string_view word) {
  const auto found = std::ranges::find(rankWords, word);
  // An unknown word gives `None` instead of an error, so a rank that the server adds would read as
  // no rank at all.
  return found == rankWords.end() ? MemberRank::None : static_cast<MemberRank>(found - rankWords.begin());
}
// `at` throws `std::out_of_range` for a value outside the table, such as a number cast to
// `MemberRank` that names none of the five.
std::string ToWord(MemberRank rank) { return std::string(rankWords.at(static_cast<std::size_t>(rank))); }

}  // namespace TeamRequests
