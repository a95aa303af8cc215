#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "account/Rows.h"
#include "team/ChatMessages.h"
#include "team/TSNChatServerConnector.h"
#include "team/TeamRecords.h"

// A line that was said to the team. It counts as heard once the server has sent it back, or, after a break, the
// history.
struct SaidLine {
  ChatRequestData line;
  bool isHeard = false;
};

// The talk of the player's team: who is heard there, what he says himself, and lives that are asked for and given. Of
// the closed teams that he has asked he hears only the answer. What he may do, and what follows from it, is
// TeamDBController's business.
class TeamTalk {
 public:
  using LivesLong = void;
  // A life may be handed over again, with the same id, until the server hears that it has come.
  explicit TeamTalk(std::function<void(const Heart&)> takeHeart);

  // Who speaks from now on, and how he stands: he enters and leaves rooms accordingly. Nobody ends the talk.
  void SpeakAs(const User& me, const std::vector<std::string>& pendingTeams);
  // Once a frame.
  void Listen() { server_.Listen(); }
  bool IsConnected() const { return server_.Connected(); }
  // What was said to this team before is there.
  bool HasHistory() const { return hasHistory_; }
  // Where the law keeps minors from it, only the system speaks.
  static bool IsForPlayer();

  // Oldest first.
  const std::vector<ChatMessage>& Lines() const { return lines_; }
  // What this player has last asked for lives with, or nothing.
  const ChatMessage* FindHeartRequest(const std::string& userId) const;

  Event<> OnConnected, OnDisconnected;
  Event<> OnLinesChanged;
  // Somebody has come or gone, or has another rank; it may be the player.
  Event<> OnTeamChanged;

  // ---- what the player says ----

  // To his team. Whether it was heard.
  Task<bool> Say(ChatRequestData line);
  // The oldest line of his that nobody has heard, or nothing, until he says it again or gives it up. It may still be
  // heard, late.
  std::shared_ptr<const SaidLine> FindUnheard();
  void GiveUp(const std::shared_ptr<const SaidLine>& line);
  // Whether it could be said in time.
  Task<bool> Delete(std::string teamId, std::string chatId);
  // To his team, of himself.
  void SayAsSystem(ChatSubType subType, const std::string& words);
  void SayKicked(const std::string& userId);
  // Takes back what this player has asked for lives with.
  void DeleteHeartRequest(const std::string& userId);

  // In place of the last time. Whether it was heard.
  Task<bool> RequestHeart(std::string words);
  bool HasHelped(const std::string& heartRequestId) const;
  Task<bool> SendHeart(ChatMessage heartRequest);
  // Those that were sent while the player was away. The server is spared: once an hour, however often the line comes
  // back.
  void AskForHearts();

  // To closed teams that have not answered: once on each connection, until it was heard. Whoever waits gets no history,
  // so they may hear it more than once.
  void SayJoinRequests(const std::string& words);
  // The player asks this team anew.
  void ForgetJoinRequest(const std::string& teamId);
  // All that this player has said.
  void AnswerJoinRequest(const ChatMessage& joinRequest, bool isAccepted);

 private:
  // Without waiting for it.
  template <class Record>
  void Tell(const char* event, const Record& record) {
    server_.Say(event, record).Forget();
  }
  void EnterRooms();
  Task<bool> Send(const ChatRequestData& line);
  void Recognise(const ChatLogData& heard);
  void RepeatLostHelps();
  std::string KeyOfRequest(const std::string& teamId) const;

  struct Ear;
  void Hear(const std::string& event, const engine::Json& record);
  void HearLine(const ChatLogData& line);
  void HearHistory(const std::vector<ChatLogData>& lines);
  void HearDeletion(const DeleteChatResponseData& deletion);
  void HearGift(const GiftResponseData& gift);
  void HearKick(const KickData& kick);
  void HearHeart(const HeartReceivedData& heart);
  void HearHearts(const Rows<HeartData>& hearts);
  void HearHeartCount(const RaiseHeartCountReceivedData& count);

  std::function<void(const Heart&)> takeHeart_;
  TSNChatServerConnector server_;
  User me_;
  std::vector<std::string> pendingTeams_;
  std::map<std::string, bool> rooms_;  // entered on this connection: as a member, or not
  std::vector<ChatMessage> lines_;
  bool hasHistory_ = false;
  std::vector<std::weak_ptr<SaidLine>> said_;  // as long as somebody wants to know, oldest first
  std::vector<std::shared_ptr<const SaidLine>> unheard_;
  std::set<std::string> unsureHelps_;  // by their requests: those that may have been lost
  std::set<std::string> toldTeams_;    // on this connection, that the player wants to join
  double nextHeartCheck_ = 0;
};
