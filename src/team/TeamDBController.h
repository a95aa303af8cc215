#pragma once

#include <memory>
#include <string>
#include <vector>

#include "foundation/Singleton.h"
#include "team/Corlet.h"
#include "team/DBResult.h"
#include "team/TeamRecords.h"
#include "team/ThrottleAction.h"

// The player's team: who is in it, what is said there, and all that he may do about it. It looks after itself: as soon
// as account and network are there, it knows the team and listens to its talk. Operations end with
// `NoInternetConnection` before that, and with `TransactionFail` when nobody answers.
//   if ((co_await TeamDBController::Instance().JoinTeamAsync(team.UId, "ByTeams")).IsSuccess()) …
class TeamDBController : public Singleton<TeamDBController> {
 public:
  using LivesLong = void;
  TeamDBController();
  ~TeamDBController();

  // At the start, once: false when that was done before, and what was given first stays.
  bool Initialize(std::unique_ptr<Corlet> corlet);
  // At the program's end.
  void Clear();
  // One that works as it is before there is the game's own.
  const Corlet& GetCorlet() const { return *corlet_; }

  // ---- how things stand ----

  // The network is there.
  bool IsConnected() const { return isConnected_; }
  // The account is logged in as well.
  bool IsTeamDBValid() const;
  bool IsSocketConnected() const;
  bool IsOpen() const { return corlet_->IsOpen(me_); }

  const User& MyData() const { return me_; }
  // Its id is always `MyData().TeamId`. As long as nothing else is known, the rest is empty.
  const Team& TeamData() const { return team_; }
  bool HasTeam() const { return !team_.UId.empty(); }
  // The player has a name among the others.
  bool IsMyUserExist() const;
  // A closed team that the player has asked, and that has not answered.
  bool IsPendingTeamId(const std::string& teamId) const;

  // The talk of the player's team, oldest first.
  const std::vector<ChatMessage>& Chats() const { return chats_; }
  // What this player has last asked for lives with, or nothing.
  const ChatMessage* GetHeartMessage(const std::string& userId) const;
  static bool IsTeamChatBanned();

  ThrottleAction<bool> OnConnectionChanged;
  Event<const User&, const Team&> OnMyDataValueChanged;
  ThrottleAction<const std::vector<ChatMessage>&> OnMyChatValueChanged;
  Event<> OnSocketConnectedAction, OnSocketDisconnectedAction;

  // Looks how things stand now. False when nobody tells.
  Task<bool> UpdateMyInfoAsync();
  // Waits for the talk's connection, which comes by itself, for as long as one line would. Whether it is there.
  Task<bool> ManuallyConnectSocketAsync();

  // ---- teams ----

  // The last answer counts for a moment, unless `forceUpdate` asks anew.
  Task<DBResult<Team>> GetTeamInfoAsync(std::string teamId, bool forceUpdate = false);
  // Those of a country; of the player's own without one.
  Task<DBResult<std::vector<Team>>> GetTeamListAsync(std::string country = {}, int maxCount = 100,
                                                     bool forceUpdate = false);
  Task<DBResult<std::vector<Team>>> SearchTeamAsync(std::string teamName, std::string country = {}, int maxCount = 100);

  Task<DBResult<Team>> CreateMyTeamAsync(std::string teamName, std::string teamDesc, int badgeIndex, int minLevel,
                                         bool isClosed);
  // `PendingJoinRequest` from a closed team. `enteredFrom` is for the log.
  Task<DBResult<>> JoinTeamAsync(std::string teamId, std::string enteredFrom = {});
  Task<DBResult<>> EditTeamAsync(int badgeIndex, std::string description, bool isClosed, int minLevel);
  Task<DBResult<>> LeaveTeamAsync();

  // ---- members ----

  Task<DBResult<>> PromoteMemberAsync(std::string memberId);  // to co-leader
  Task<DBResult<>> DemoteMemberAsync(std::string memberId);
  Task<DBResult<>> KickMemberAsync(std::string memberId, std::string memberName);
  // These three keep what they are given, also without a team: `UserNotJoinTeam`.
  Task<DBResult<>> ChangeNameAsync(std::string userName);
  Task<DBResult<>> UpdateMyScoreAsync(int score1, int score2 = -1);  // below 0 the second stays
  Task<DBResult<>> UploadMyTeamMemberMetaDataAsync();

  // ---- the talk ----

  Task<DBResult<>> SendNormalChatMessageAsync(std::string message);
  Task<DBResult<>> SendChatMessageAsync(std::string teamId, std::string userId, std::string userName, ChatType type,
                                        std::string message, ChatSubType subType = ChatSubType::None);
  Task<DBResult<>> DeleteChatMessageAsync(std::string teamId, std::string chatId);
  // Asks the team for lives, in place of the last time.
  Task<DBResult<>> RequestHeartAsync();
  // Gives a life to whoever asks with this message.
  Task<DBResult<>> SendHeartAsync(ChatMessage heartMessage);
  Task<DBResult<>> AcceptJoinRequestAsync(ChatMessage joinRequest);
  Task<DBResult<>> DeclineJoinRequestAsync(ChatMessage joinRequest);
  void SendLogForTeamRewardAction(const std::string& teamRewardEvent) const;

 private:
  std::unique_ptr<Corlet> corlet_;
  bool isInitialized_ = false, isConnected_ = false;
  int networkListener_ = 0;
  User me_;
  Team team_;
  std::vector<std::string> pendingTeamIds_;
  std::vector<ChatMessage> chats_;
};
