#pragma once

#include "events/battle/TeamBattleCache.h"
#include "events/battle/TeamBattleEventData.h"
#include "events/team/UnsentStars.h"
#include "foundation/Singleton.h"
#include "rewards/Claims.h"

// The battle of teams: new stars of all members count, and at the end each gets a share of what the team's place
// brings.
class TeamBattleHelper : public Singleton<TeamBattleHelper> {
 public:
  using LivesLong = void;

  // From now on it hears of won levels.
  void Start();

  TeamBattleEventData EventData;
  Event<> changed;

  // Whoever asks while somebody else does gets the same answer. False when nobody tells.
  Task<bool> UpdateAsync();
  // The team takes part from now on, in the group of its level and size. Nothing when nobody tells whether it does.
  Task<std::optional<bool>> JoinEventAsync();
  // With all that could not be told before.
  Task<> AddPointAsync(int stars);

  // ---- once it is over ----

  // The player's share, paid once; what was paid is to be shown.
  Task<Answer> ConfirmTeamRewardAsync();
  // Closes it, so that the next one opens.
  Task<bool> CompleteEventAsync();

  // ---- for whoever leaves his team ----

  // Ends his part in the present battle; it stays hidden from him then.
  Task<bool> MakeUserBannedAsync();
  bool IsBanned() const;

 private:
  Task<bool> Refresh(std::string closed = "");
  Task<bool> Look(std::string eventId, std::string teamId);
  Task<> SettleOthers();
  Task<> TellStars();
  Task<bool> Complete();

  TeamBattleCache cache_;
  UnsentStars unsent_{"TeamBattle_UnsentStars"};
  bool isRefreshing_ = false;
};
