#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "account/Rows.h"
#include "team/ChatMessages.h"
#include "team/TSNChatServerConnector.h"
#include "team/TeamRecords.h"

// The talk of the player's team: who is heard there, what he says himself, and lives that are asked for and given. Of
// the closed teams that he has asked he hears only the answer. What he may do, and what follows from it, is
// TeamDBController's business.
class TeamTalk {
 public:
  using LivesLong = void;
  // Each life that comes is handed over once.
  explicit TeamTalk(std::function<void(const Heart&)> takeHeart);

  // Who speaks from now on, and how he stands: he enters and leaves rooms accordingly. Nobody ends the talk.
  void SpeakAs(const User& me, const std::vector<std::string>& pendingTeams);
  // Once a frame.
  void Listen() { server_.Listen(); }
  bool IsConnected() const { return server_.Connected(); }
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

  // ---- what the player says. Whether it could be said in time ----

  Task<bool> Say(ChatRequestData line) { return server_.Say("chat", line); }
  Task<bool> Delete(std::string teamId, std::string chatId);
  // To his team, of himself.
  void SayAsSystem(ChatSubType subType, const std::string& words);
  void SayKicked(const std::string& userId);
  // Takes back what this player has asked for lives with.
  void DeleteHeartRequest(const std::string& userId);

  // In place of the last time.
  Task<bool> RequestHeart(std::string words);
  bool HasHelped(const ChatMessage& heartRequest) const;
  Task<bool> SendHeart(ChatMessage heartRequest);
  // Those that were sent while the player was away. The server is spared: once an hour, however often the line comes
  // back.
  void AskForHearts();

  void AnswerJoinRequest(const ChatMessage& joinRequest, bool isAccepted);

 private:
  // Without waiting for it.
  template <class Record>
  void Tell(const char* event, const Record& record) {
    server_.Say(event, record).Forget();
  }
  void EnterRooms();

  struct Ear;
  void Hear(const std::string& event, const engine::Json& record);
  void HearLine(const ChatLogData& line);
  void HearHistory(const Rows<ChatLogData>& lines);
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
  double nextHeartCheck_ = 0;
};
