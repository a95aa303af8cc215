#pragma once

#include <boost/describe.hpp>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Date.h"

// What the game and the chat server say to each other: each event with its record, as JSON.

// What a line is, and what one of the system tells.
namespace ChatCodes {
inline constexpr const char *Normal = "n", *System = "s", *HeartRequest = "h", *JoinRequest = "j";
inline constexpr const char *Join = "join", *Leave = "leave", *AcceptJoin = "accept", *Promote = "promote";
}  // namespace ChatCodes

// ---- said by both ----

struct RequestGiftRequestInfo {
  std::string id;
  int index = 0;
};
BOOST_DESCRIBE_STRUCT(RequestGiftRequestInfo, (), (id, index))

struct RequestGiftData {
  int goalCount = 0, currentCount = 0;
  RequestGiftRequestInfo requestInfo;
  std::vector<std::string> contributors;
};
BOOST_DESCRIBE_STRUCT(RequestGiftData, (), (goalCount, currentCount, requestInfo, contributors))

// A line of the talk. `type` and `subType` are codes.
struct ChatLogData {
  std::string _id, teamId, type, subType;
  std::string userId, userName;
  std::string context;               // the words
  std::string extra;                 // JSON: in the history it can hold the `sender`s of lives
  std::vector<std::string> senders;  // who has given lives for it
  engine::Date createdAt;
  std::string giftId;
  bool canReceiveReward = false;
  std::map<std::string, int> reward;
  engine::Date expiredAt;
  std::optional<RequestGiftData> requestData;
};
BOOST_DESCRIBE_STRUCT(ChatLogData, (),
                      (_id, teamId, type, subType, userId, userName, context, extra, senders, createdAt, giftId,
                       canReceiveReward, reward, expiredAt, requestData))

struct ChatExtraData {
  std::vector<std::string> sender;
};
BOOST_DESCRIBE_STRUCT(ChatExtraData, (), (sender))

// ---- said by the game ----

// Who speaks on this line. The server takes his word for it.
struct SendInfo {
  std::string userId;
};
BOOST_DESCRIBE_STRUCT(SendInfo, (), (userId))

// "enterTeamChat" and "leaveTeamChat"
struct TeamChatRequestData {
  std::string teamId, userId, userName;
};
BOOST_DESCRIBE_STRUCT(TeamChatRequestData, (), (teamId, userId, userName))

struct JoinPrivateTeamResultRequest {
  std::string teamId;
  bool result = false;
  std::string requestUserId;
};
BOOST_DESCRIBE_STRUCT(JoinPrivateTeamResultRequest, (), (teamId, result, requestUserId))

struct RequestHeartData {
  std::string teamId, type, requestUserId, requestUserName, message;
};
BOOST_DESCRIBE_STRUCT(RequestHeartData, (), (teamId, type, requestUserId, requestUserName, message))

struct ChatRequestData {
  std::string teamId, type, subType, userId, userName, message;
};
BOOST_DESCRIBE_STRUCT(ChatRequestData, (), (teamId, type, subType, userId, userName, message))

struct DeleteChatRequestData {
  std::string teamId, chatId;
};
BOOST_DESCRIBE_STRUCT(DeleteChatRequestData, (), (teamId, chatId))

// "chatlog", and "kick" with whoever is removed.
struct TeamUserRequestData {
  std::string teamId, userId;
};
BOOST_DESCRIBE_STRUCT(TeamUserRequestData, (), (teamId, userId))

struct HeartSendData {
  std::string teamId, requestUserId, senderUserId, senderUserName;
  std::optional<std::string> chatId = {};
};
BOOST_DESCRIBE_STRUCT(HeartSendData, (), (teamId, requestUserId, senderUserId, senderUserName, chatId))

// Gifts for the whole team: "sendGift", "receiveGift", "requestGift", "transferGift". No screen offers them yet.
struct SendGiftRequestData {
  std::string userId, teamId, name, eventId, subType;
};
BOOST_DESCRIBE_STRUCT(SendGiftRequestData, (), (userId, teamId, name, eventId, subType))

struct ReceiveGiftRequestData {
  std::string userId, chatId, giftId;
};
BOOST_DESCRIBE_STRUCT(ReceiveGiftRequestData, (), (userId, chatId, giftId))

struct RequestGiftRequestData {
  std::string userId, teamId, name;
  RequestGiftRequestInfo requestInfo;
  int goalCount = 0;
  std::string eventId, subType;
};
BOOST_DESCRIBE_STRUCT(RequestGiftRequestData, (), (userId, teamId, name, requestInfo, goalCount, eventId, subType))

struct TransferGiftRequestData {
  std::string userId, teamId, chatId, senderName;
  int count = 0;
};
BOOST_DESCRIBE_STRUCT(TransferGiftRequestData, (), (userId, teamId, chatId, senderName, count))

// ---- said by the server ----

// The answer to each of them; "transferGift" brings the `chat` line as it is now.
struct GiftResponseData {
  bool success = false;
  std::string chatId, message;
  std::optional<ChatLogData> chat;
};
BOOST_DESCRIBE_STRUCT(GiftResponseData, (), (success, chatId, message, chat))

struct RequestInfoResponseData {
  std::string cid;
};
BOOST_DESCRIBE_STRUCT(RequestInfoResponseData, (), (cid))

// "enterTeamResult" and "leaveTeamResult"
struct TeamChatResultData {
  bool result = false;
};
BOOST_DESCRIBE_STRUCT(TeamChatResultData, (), (result))

struct HeartReceivedData {
  std::string userName;
};
BOOST_DESCRIBE_STRUCT(HeartReceivedData, (), (userName))

struct RaiseHeartCountReceivedData {
  std::string teamId, requestUserId, senderUserId, type = {};
};
BOOST_DESCRIBE_STRUCT(RaiseHeartCountReceivedData, (), (teamId, requestUserId, senderUserId, type))

struct HeartData {
  std::string _id, userId, senderName;
};
BOOST_DESCRIBE_STRUCT(HeartData, (), (_id, userId, senderName))

struct DeleteChatResponseData {
  std::string chatId;
};
BOOST_DESCRIBE_STRUCT(DeleteChatResponseData, (), (chatId))

struct KickData {
  std::string userId;
};
BOOST_DESCRIBE_STRUCT(KickData, (), (userId))
