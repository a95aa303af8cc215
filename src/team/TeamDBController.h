#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/data/Preferences.h"
#include "foundation/Singleton.h"
#include "platform/ApplicationEventHelper.h"
#include "team/Corlet.h"
#include "team/DBResult.h"
#include "team/TeamRecords.h"
#include "team/TeamRequests.h"
#include "team/TeamTalk.h"
#include "team/ThrottleAction.h"

// The player's team: who is in it, what is said there, and all that he may do about it. It looks after itself: as soon
// as account and network are there, it knows the team and listens to its talk. Operations end with
// `NoInternetConnection` before that, and with `TransactionFail` when nobody answers.
//   if ((co_await TeamDBController::Instance().JoinTeamAsync(team.UId, "ByTeams")).IsSuccess()) …
class TeamDBController : public Singleton<TeamDBController>, IApplicationEventListener {
 public:
  using LivesLong = void;
  TeamDBController();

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
  // And a first look at this account's team has worked.
  bool IsTeamKnown() const { return isTeamKnown_; }
  bool IsSocketConnected() const { return talk_.IsConnected(); }
  bool IsOpen() const { return corlet_->IsOpen(MyData()); }

  const User& MyData() const { return mine_.me; }
  // Its id is always `MyData().TeamId`. As long as nothing else is known, the rest is empty.
  const Team& TeamData() const { return mine_.team; }
  bool HasTeam() const { return !mine_.team.UId.empty(); }
  // The player has a name among the others.
  bool IsMyUserExist() const;
  // A closed team that the player has asked, and that has not answered.
  bool IsPendingTeamId(const std::string& teamId) const;

  // The name of the team that the player was removed from, when this is asked for the first time; otherwise nothing.
  std::string TakeLostTeam();

  // The talk of the player's team, oldest first. As long as it cannot be reached, nobody knows what was said.
  bool IsTalkKnown() const { return talk_.HasHistory(); }
  const std::vector<ChatMessage>& Chats() const { return talk_.Lines(); }
  // What this player has last asked for lives with, or nothing.
  const ChatMessage* GetHeartMessage(const std::string& userId) const { return talk_.FindHeartRequest(userId); }
  static bool IsTeamChatBanned();

  ThrottleAction<bool> OnConnectionChanged;
  Event<const User&, const Team&> OnMyDataValueChanged;
  ThrottleAction<const std::vector<ChatMessage>&> OnMyChatValueChanged;
  Event<> OnSocketConnectedAction, OnSocketDisconnectedAction;
  // The server has let the player go; here he is still in his team.
  Event<> OnLeavingTeam;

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

  // ---- the talk. Lines and requests for lives count as sent once they have come back ----

  Task<DBResult<>> SendNormalChatMessageAsync(std::string message);
  // A line of the player's that was not sent, or nothing. He may say it again, or give it up.
  std::shared_ptr<const SaidLine> FindUnheardLine() { return talk_.FindUnheard(); }
  void GiveUp(const std::shared_ptr<const SaidLine>& line) { talk_.GiveUp(line); }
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
  // What is known of the player's team. It changes as a whole.
  struct MyTeam {
    User me;
    Team team;
    std::vector<std::string> pending;  // closed teams that have not answered

    friend bool operator==(const MyTeam&, const MyTeam&) = default;
  };

  void OnApplicationQuit() override { Clear(); }

  // ---- how things stand ----

  // Without a team there is neither rank nor talk. Rooms are entered and left, and everybody hears of it.
  void Become(MyTeam next);
  void KeepUpToDate();
  Task<> LookAgain();
  Task<DBErrorCode> Look();
  // The same for whoever changes something: what nobody tells now is asked for again later.
  Task<DBErrorCode> LookOrWantTo();

  // Whoever changes something, or looks, waits until all who came before have ended; so no older answer undoes a newer
  // one. The turn ends with what this gives.
  using Turn = std::shared_ptr<const bool>;
  Task<Turn> MyTurn();

  // `None` if the player may ask for something now.
  DBErrorCode WhyNot(bool needsTeam = true) const;
  // Asks for a change. Where nobody answers, what is found afterwards is the result.
  template <class Question, class Answer>
  Task<DBResult<Answer>> Change(const TeamRequests::Row<Question, Answer>* row, Question question,
                                std::function<bool()> isDone);
  // The server has said yes. What cannot be looked up now is asked for again later.
  Task<> LookAtNewTeam(std::string teamId, MemberRank rank);
  // Changes what is known of the team, as the server has done.
  void Edit(const std::function<void(Team&)>& change);
  Task<DBResult<>> SetRank(std::string memberId, MemberRank rank);
  Task<DBResult<>> UploadMe();
  Task<> Welcome(ChatMessage joinRequest);
  Task<> CountHelp(std::string teamId);
  Task<DBErrorCode> UploadHelps(User me);
  // They outlast the program.
  std::string KeyOfHelps() const { return "TSNCorlet_UnsentHelps/" + mine_.me.UId; }
  bool HasUnsentHelps() const { return HasTeam() && engine::Preferences::Has(KeyOfHelps()); }
  // What the server knows, and those that it may not have.
  int HelpsOf(const std::string& teamId, int known) const;
  // Under which the name of this account's team is known, until the player leaves it.
  std::string KeyOfTeam() const { return "TSNCorlet_TeamName/" + mine_.me.UId; }

  std::unique_ptr<Corlet> corlet_;
  bool isInitialized_ = false, isConnected_ = false;
  int networkListener_ = 0, frameListener_ = 0;

  MyTeam mine_;
  std::deque<std::weak_ptr<const bool>> turns_;
  // How often somebody wanted to know how things stand, up to which of these it was looked, and whether that worked.
  int wanted_ = 0, looked_ = 0;
  bool hasSeen_ = false, isLooking_ = false, isTeamKnown_ = false;
  int failedLooks_ = 0;
  double nextLook_ = 0;  // real seconds

  TeamTalk talk_;

  // The last answers, and until when they count.
  Team lastTeam_;
  std::vector<Team> lastTeams_;
  engine::Date lastTeamEnd_, lastTeamsEnd_;
};
