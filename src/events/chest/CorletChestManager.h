#pragma once

#include <boost/describe.hpp>
#include <optional>
#include <string>

#include "events/chest/CorletChestProgress.h"
#include "events/team/UnsentStars.h"
#include "foundation/PlayerPrefs.h"
#include "foundation/Singleton.h"
#include "rewards/Claims.h"

enum class CorletChestManagerState : int {
  Disconnected = -2,
  LowLevel,
  Stable,  // the event runs, and the team is in it
  NoEvent,
  NoTeam,
  EndEvent,     // the team has opened every chest, and the player has taken his share
  EventFinish,  // one that the player has seen is over, and has still to be closed
  UnknownError
};
BOOST_DESCRIBE_ENUM(CorletChestManagerState, Disconnected, LowLevel, Stable, NoEvent, NoTeam, EndEvent, EventFinish,
                    UnknownError)
template <>
struct engine::FailureOf<CorletChestManagerState> {
  static CorletChestManagerState Value() { return CorletChestManagerState::UnknownError; }
};

// The chest that a team opens together: new stars of each member fill it, and everybody who has brought some takes his
// share. Stars that could not be told are told later; goods are paid once, whatever becomes of the server's answers.
class CorletChestManager : public Singleton<CorletChestManager> {
 public:
  using LivesLong = void;

  // From now on it hears of won levels; what could not be told in the last run is told now.
  void Start();

  CorletChestManagerState managerState = CorletChestManagerState::NoEvent;
  std::optional<OngoingEvent> State;  // the current event
  CorletChestProgress Progress;       // the team in it
  Event<> changed;

  bool NeedToShowBanner() const;
  // Whoever asks while somebody else does gets the same answer.
  Task<CorletChestManagerState> UpdateCorletChestManagerState();

  // ---- stars ----

  Task<> UpdateCorletChestPoint(int stars);

  // ---- events that are over ----

  // The one that the player has last seen: until it is closed, the next one waits.
  static inline const StringPlayerPrefs PreEventID{"TEAMCHEST_KEY_PRE_EVENTID"};
  static inline const StringPlayerPrefs PreTeamID{"Corlet_TeamId"};  // with which it was played
  // How a team stood, or stands, in an event; without data when it took no part. Nothing when nobody tells.
  Task<std::optional<CorletChestProgress>> Look(std::string eventId, std::string teamId);
  // Last of all, when everything that could be taken has been answered.
  Task<bool> TeamChestEventComplete(std::string eventId, std::string teamId);

  // ---- shares: what was paid, to be shown ----

  Task<Answer> ClaimPublicReward(CorletChestProgress progress, std::string chestId);
  Task<Answer> ClaimPrivateReward(CorletChestProgress progress);

 private:
  Task<CorletChestManagerState> Refresh();
  Task<CorletChestManagerState> RefreshTeam();
  static void FindLast(const Rows<UnrewardedEvent>& waiting);
  Task<> SettleOthers();
  Task<> TellStars();

  UnsentStars unsent_{"SavedPointKey"};
  bool isRefreshing_ = false;
};
