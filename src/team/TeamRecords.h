#pragma once

#include <boost/describe.hpp>
#include <map>
#include <string>
#include <vector>

#include "cloudcopy/CommonDBData.h"
#include "engine/data/Date.h"

// What the game knows of teams, of those in them, and of what is said there.

// Whoever has asked to join a closed team is awaiting its answer.
enum class MemberRank : int { None, Awaiting, Member, CoLeader, Leader };
BOOST_DESCRIBE_ENUM(MemberRank, None, Awaiting, Member, CoLeader, Leader)

struct TeamMember {
  int HelpCount = 0;  // lives given to others
  std::string UserId, UserName;
  int Level = 0, Crown = 0;
  std::string TeamId;
  MemberRank Rank = MemberRank::None;
  std::vector<std::string> PendingTeamList;  // closed teams that have not answered yet
  std::map<std::string, std::string> MetaData;
  CommonDBData Common;

  friend bool operator==(const TeamMember&, const TeamMember&) = default;
};

struct Team {
  std::string UId, Name;
  int BadgeIndex = 0;
  std::string Description;
  int MinLevel = 0;  // that a new member needs
  bool IsClosed = false;
  int MaxMemberCount = 0, CurrentMemberCount = 0;
  std::map<std::string, TeamMember> Members;  // by their user id
  std::vector<std::string> BlackList;         // users who may not come back
  std::map<std::string, std::string> MetaData;
  std::string Country;

  friend bool operator==(const Team&, const Team&) = default;
};

// The player, as teams see him.
struct User {
  std::string Name, UId;
  std::string TeamId;  // empty without a team
  MemberRank Rank = MemberRank::None;
  int Level = 0, Crown = 0, HelpCount = 0;
  std::string Locale;

  friend bool operator==(const User&, const User&) = default;
};

// Helps that the server may not have counted: it knew of `known`, and is to know of `given`.
struct UnsentHelps {
  std::string teamId;
  int known = 0, given = 0;
};
BOOST_DESCRIBE_STRUCT(UnsentHelps, (), (teamId, known, given))

// ---- the talk ----

enum class ChatType : int { None, Normal, System, HeartRequest, JoinRequest, Kicked, Event, Gift, ItemRequest };
BOOST_DESCRIBE_ENUM(ChatType, None, Normal, System, HeartRequest, JoinRequest, Kicked, Event, Gift, ItemRequest)

// What a line of the system tells, or an item request.
enum class ChatSubType : int { None, Join, Leave, Kicked, AcceptJoin, Promote, Demote, Premium, ItemRequest };
BOOST_DESCRIBE_ENUM(ChatSubType, None, Join, Leave, Kicked, AcceptJoin, Promote, Demote, Premium, ItemRequest)

struct ChatMessage {
  engine::Date SendTime;  // UTC
  std::string UId;
  std::string SenderId;  // for a heart request, whoever asks for lives
  std::string TeamId, Sender, Message;
  ChatType Type = ChatType::None;
  ChatSubType SubType = ChatSubType::None;
  std::vector<std::string> HeartSenderIdList;  // who has given a life for this request
  std::string GiftId;
  bool CanReceiveReward = false;
  std::map<std::string, int> Reward;
  // Of an item request.
  int goalCount = 0, currentCount = 0;
  std::string itemId;
  int itemIndex = 0;
  engine::Date expiredAt;
  std::vector<std::string> contributors;
  std::string Extra;

  friend bool operator==(const ChatMessage&, const ChatMessage&) = default;
};

// A life that a team mate has sent.
struct Heart {
  std::string Id, SenderUserId, SenderName;
};
