#pragma once

#include "foundation/Singleton.h"
#include "ranking/MarvaneRecords.h"
#include "ranking/TimerCache.h"

struct Team;
struct User;

// The leaderboards' server. Lists are what it last told, also over a restart; a board draws them as they are, and then
// has them refreshed:
//   Draw(marvane.players.Value()); marvane.Refresh();
// The server learns who the player is by itself: after a won level and with another name or team. What did not reach it
// is told before anything is asked.
class MarvaneHelper : public Singleton<MarvaneHelper> {
 public:
  using LivesLong = void;
  MarvaneHelper();

  // From now on it hears what concerns it.
  static void Start();

  TimerCache<PlayersListResponse> players;
  TimerCache<TeamsListResponse> teams;
  TimerCache<PlayersFriendsResponse> friends;  // asked for at each look

  // Asks for what is due, all at once.
  void Refresh();

  // From 0 on, or nothing for whoever is not in the list.
  static std::optional<int> PlaceOfMe(const RankedPlayers& players);
  static std::optional<int> PlaceOfMyTeam(const RankedTeams& teams);
  // The player as the server learns of him.
  static PlayerItemData Me();
  // As others see the player. Whoever has none yet gets one for the time being, and keeps it.
  static std::string MyName();

 private:
  Task<std::shared_ptr<const PlayersListResponse>> AskForPlayers();
  Task<std::shared_ptr<const TeamsListResponse>> AskForTeams();
  Task<std::shared_ptr<const PlayersFriendsResponse>> AskForFriends();
  // Whether the server can be asked: the account is there, and who the player is has been told.
  Task<bool> BeReady();

  void TellAnew();
  void TellSoon();
  Task<> Tell();
  void Hear(const User& me, const Team& team);
  // So that the next look asks for them.
  void ReserveLists();

  bool isTelling_ = false, isSilent_ = false;
  int changes_ = 0;                                  // of what there is to tell, in this run
  std::optional<std::pair<std::string, int>> team_;  // its id and badge, once they are known
};
