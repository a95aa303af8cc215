/*
 * Answers questions about a team's battle in one of two ways: by asking the events' server, or by
 * agreeing to everything after a short wait. The connector in use is kept in the current world,
 * and TeamBattleServerHelper hands it out or replaces it. Callers see just the interface, so a
 * change of connector reaches them the next time they ask for it.
 */
#include "spare/team/TeamBattleConnector.h"

namespace Server = TeamEventServer;

namespace {

// Keeps no state: each method pairs one route with the type its answer is read as. The two belong
// together, and changing one alone would read an answer as the wrong record.
class TSNTeamBattleServerConnector : public ITeamBattleServerConnector {
 public:
  Task<Reply<GetOngoingResponse>> GetOngoingAsync(const GetOngoingRequest& question) override {
    return Server::battle.Ask<GetOngoingResponse>(Server::getOngoing, question);
  }
  Task<Reply<ClickBattleResponse>> ClickBattleAsync(const TeamInEventRequest& question) override {
    return Server::battle.Ask<ClickBattleResponse>(Server::clickBattle, question);
  }
  // Joining, points, both rewards and completion all come back as a TSBSResponse, so the compiler
  // would not notice if their routes were mixed up.
  Task<Reply<TSBSResponse>> EventJoinAsync(const EventsJoinRequest& question) override {
    return Server::battle.Ask<TSBSResponse>(Server::join, question);
  }
  Task<Reply<TSBSResponse>> UpdatePointAsync(const UpdatePointRequest& question) override {
    return Server::battle.Ask<TSBSResponse>(Server::updatePoint, question);
  }
  Task<Reply<TSBSResponse>> GetRewardAsync(const GetBattleRewardRequest& question) override {
    return Server::battle.Ask<TSBSResponse>(Server::getReward, question);
  }
  Task<Reply<TSBSResponse>> GetContributionRewardAsync(const GetContributionRewardRequest& question) override {
    return Server::battle.Ask<TSBSResponse>(Server::getContributionReward, question);
  }
  Task<Reply<TSBSResponse>> CompleteEventAsync(const CompleteBattleRequest& question) override {
    return Server::battle.Ask<TSBSResponse>(Server::completeEvent, question);
  }
  Task<Reply<GetMemberTitlesResponse>> GetMemberTitlesAsync(const GetMemberTitlesRequest& question) override {
    return Server::battle.Ask<GetMemberTitlesResponse>(Server::titles, question);
  }
};

// Works for any answer whose record has a `result`, which lets one function serve every method of
// the dummy.
template <class T>
Task<Reply<T>> Agree() {
  // Suspends this task without blocking the game, so screens go through their waiting state as
  // they would with a server.
  co_await Seconds(2);
  Reply<T> reply;
  // Nothing else is filled in. The other fields keep their defaults, so a caller must cope with a
  // success that carries no details.
  reply.record.result = "success";
  co_return reply;
}

// Gives a reference to the pointer itself, so that the same function serves reading and replacing.
// The server's connector is the default of each world; a replacement made in one world does not
// carry over to another.
std::unique_ptr<ITeamBattleServerConnector>& Present() {
  struct Place {
    std::unique_ptr<ITeamBattleServerConnector> connector = std::make_unique<TSNTeamBattleServerConnector>();
  };
  return World::Current().Own<Place>().connector;
}

}  // namespace

using Dummy = DummyTeamBattleServerConnector;

// The question is not read and nothing is remembered: after joining or adding points, this still
// gives the same bare success.
Task<Reply<GetOngoingResponse>> Dummy::GetOngoingAsync(const GetOngoingRequest&) { return Agree<GetOngoingResponse>(); }
Task<Reply<ClickBattleResponse>> Dummy::ClickBattleAsync(const TeamInEventRequest&) {
  return Agree<ClickBattleResponse>();
}
Task<Reply<TSBSResponse>> Dummy::EventJoinAsync(const EventsJoinRequest&) { return Agree<TSBSResponse>(); }
Task<Reply<TSBSResponse>> Dummy::UpdatePointAsync(const UpdatePointRequest&) { return Agree<TSBSResponse>(); }
Task<Reply<TSBSResponse>> Dummy::GetRewardAsync(const GetBattleRewardRequest&) { return Agree<TSBSResponse>(); }
Task<Reply<TSBSResponse>> Dummy::GetContributionRewardAsync(const GetContributionRewardRequest&) {
  return Agree<TSBSResponse>();
}
Task<Reply<TSBSResponse>> Dummy::CompleteEventAsync(const CompleteBattleRequest&) { return Agree<TSBSResponse>(); }
Task<Reply<GetMemberTitlesResponse>> Dummy::GetMemberTitlesAsync(const GetMemberTitlesRequest&) {
  return Agree<GetMemberTitlesResponse>();
}

// Follows the pointer unchecked, so there must be a connector at all times.
ITeamBattleServerConnector& TeamBattleServerHelper::Connector() { return *Present(); }

// The former connector is destroyed here, and references handed out earlier die with it. Ask
// Connector() again for each use instead of keeping what it gave.
void TeamBattleServerHelper::ChangeConnector(std::unique_ptr<ITeamBattleServerConnector> connector) {
  Present() = std::move(connector);
}
