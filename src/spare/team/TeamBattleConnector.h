/*
 * Separates asking about a team's battle from whoever answers. A caller takes the present
 * connector from TeamBattleServerHelper, awaits the task it returns and reads the Reply. Another
 * implementation of the interface can be put in through ChangeConnector without any change to the
 * callers.
 */
#pragma once

#include <memory>

#include "events/team/TeamEventMessages.h"

// Answers what can be asked of a team's battle.
class ITeamBattleServerConnector {
 public:
  // Needed because the helper owns connectors through a pointer to this interface, and deletes
  // them through it.
  virtual ~ITeamBattleServerConnector() = default;

  // Like the others, gives a Task, so the answer is there only after awaiting it, even from a
  // connector that has no server to ask.
  virtual Task<Reply<GetOngoingResponse>> GetOngoingAsync(const GetOngoingRequest& question) = 0;
  virtual Task<Reply<ClickBattleResponse>> ClickBattleAsync(const TeamInEventRequest& question) = 0;
  // This and the four that follow share one answer type, so the method called is what gives a
  // TSBSResponse its meaning.
  virtual Task<Reply<TSBSResponse>> EventJoinAsync(const EventsJoinRequest& question) = 0;
  virtual Task<Reply<TSBSResponse>> UpdatePointAsync(const UpdatePointRequest& question) = 0;
  virtual Task<Reply<TSBSResponse>> GetRewardAsync(const GetBattleRewardRequest& question) = 0;
  virtual Task<Reply<TSBSResponse>> GetContributionRewardAsync(const GetContributionRewardRequest& question) = 0;
  virtual Task<Reply<TSBSResponse>> CompleteEventAsync(const CompleteBattleRequest& question) = 0;
  virtual Task<Reply<GetMemberTitlesResponse>> GetMemberTitlesAsync(const GetMemberTitlesRequest& question) = 0;
};

// Needs no server: after two seconds it agrees to everything, and knows of nothing.
class DummyTeamBattleServerConnector : public ITeamBattleServerConnector {
 public:
  // The requests have no names in this class because no answer depends on them.
  Task<Reply<GetOngoingResponse>> GetOngoingAsync(const GetOngoingRequest&) override;
  Task<Reply<ClickBattleResponse>> ClickBattleAsync(const TeamInEventRequest&) override;
  Task<Reply<TSBSResponse>> EventJoinAsync(const EventsJoinRequest&) override;
  Task<Reply<TSBSResponse>> UpdatePointAsync(const UpdatePointRequest&) override;
  Task<Reply<TSBSResponse>> GetRewardAsync(const GetBattleRewardRequest&) override;
  Task<Reply<TSBSResponse>> GetContributionRewardAsync(const GetContributionRewardRequest&) override;
  Task<Reply<TSBSResponse>> CompleteEventAsync(const CompleteBattleRequest&) override;
  Task<Reply<GetMemberTitlesResponse>> GetMemberTitlesAsync(const GetMemberTitlesRequest&) override;
};

// Has no members of its own; the connector lies in the current world, so there must be one when
// either method is called.
class TeamBattleServerHelper {
 public:
  // The events' server, until another takes its place.
  static ITeamBattleServerConnector& Connector();
  // Takes the connector over, for everyone who asks from then on. It must not be null, as
  // Connector() gives a reference to it without checking.
  static void ChangeConnector(std::unique_ptr<ITeamBattleServerConnector> connector);
};
