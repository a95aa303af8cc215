#pragma once

#include <string_view>
#include <utility>
#include <vector>

#include "account/JsonService.h"
#include "team/DBResult.h"
#include "team/TeamMessages.h"
#include "team/TeamRecords.h"

// Everything that the team server can be asked.
namespace TeamRequests {

// A kind of question: where it goes, what its refusals mean, and the record that answers it.
template <class Question, class Answer>
struct Row {
  std::string_view path;
  std::vector<std::pair<std::string_view, DBErrorCode>> reasons;
};

extern const Row<TeamListRequest, TeamListResponse> list;
extern const Row<TeamCreateRequest, TeamCreateResponse> create;
extern const Row<TeamUpdateRequest, TSBSResponse> update;
extern const Row<TeamReadInfoRequest, TeamReadInfoResponse> read;
extern const Row<TeamMemberCreateRequest, TSBSResponse> createMember;
extern const Row<TeamMemberScoreUpdateRequest, TSBSResponse> updateScore;
extern const Row<TeamMemberRankUpdateRequest, TSBSResponse> updateRank;
extern const Row<TeamMemberMetaDataUpdateRequest, TSBSResponse> updateMetaData;
extern const Row<TeamMemberDeleteRequest, TeamMemberDeleteResponse> deleteMember;
extern const Row<MyTeamMemberReadRequest, TeamMemberReadInfoResponse> readMember;
extern const Row<RefuseJoinRequest, TSBSResponse> refuseJoin;
extern const Row<GetTeamByUIdRequest, TeamResponse> getTeamByUId;
extern const Row<TeamChangeLeaderRequest, TSBSResponse> changeLeader;

inline constexpr JsonService server{"corlet", "corletUrl"};

// Silence is `TransactionFail`: nobody knows whether it was done.
template <class Question, class Answer>
Task<DBResult<Answer>> Ask(const Row<Question, Answer>* row, Question question) {
  const Reply<Answer> reply = co_await server.Ask<Answer>(row->path, question);
  DBResult<Answer> result{DBErrorCode::None, reply.record};
  if (reply.IsSilence()) result.error = DBErrorCode::TransactionFail;
  if (reply.IsRefusal()) {
    result.error = DBErrorCode::UnknownError;
    for (const auto& [reason, code] : row->reasons)
      if (reason == reply.reason) result.error = code;
  }
  co_return result;
}

// A team with its members.
Task<DBResult<Team>> ReadTeam(std::string teamId);

// ---- records of the server as those of the game ----

Team ToTeam(const TeamData& data, int capacity);
TeamMember ToMember(const TeamMemberData& data);
MemberRank ToRank(std::string_view word);
std::string ToWord(MemberRank rank);

}  // namespace TeamRequests
