// What the player says to his team, and what he hears there.

#include <algorithm>

#include "account/VantorHelper.h"
#include "consent/Controllers.h"
#include "foundation/PlayerPrefs.h"
#include "foundation/TSNLogger.h"
#include "team/ChatConverter.h"
#include "team/TeamDBController.h"
#include "team/TeamLog.h"
#include "utilities/UniversalUtility.h"

static constexpr std::size_t mostHearts = 5;  // that one request can take

static bool MayChat() { return !AgeSignals::Controllers::IsRestricted(AgeSignals::Restrictions::Chat); }

bool TeamDBController::IsTeamChatBanned() {
  return std::ranges::count(VantorHelper::BanInfos(), vantor::RestrictionType::TeamChatBan, &BanRestriction::reason) >
         0;
}

// ---- rooms ----

void TeamDBController::EnterRooms() {
  if (!talk_.Connected()) return;
  std::map<std::string, bool> wanted;
  for (const std::string& team : mine_.pending) wanted[team] = false;
  if (HasTeam()) wanted[mine_.team.UId] = true;
  const User& me = mine_.me;
  for (const auto& [team, isMember] : rooms_)
    if (!wanted.contains(team)) Say("leaveTeamChat", TeamChatRequestData{team, me.UId, me.Name});
  for (const auto& [team, isMember] : wanted) {
    if (const auto room = rooms_.find(team); room != rooms_.end() && room->second == isMember) continue;
    talk_.SayFirst("enterTeamChat", TeamChatRequestData{team, me.UId, me.Name});
    if (isMember) talk_.SayFirst("chatlog", TeamUserRequestData{team, me.UId});
  }
  rooms_ = std::move(wanted);
}

// ---- what is said ----

Task<bool> TeamDBController::ManuallyConnectSocketAsync() {
  co_return co_await UntilOrTimeout([this] { return IsSocketConnected(); }, TSNChatServerConnector::Patience());
}

void TeamDBController::SayAsSystem(ChatSubType subType, const std::string& words) {
  const User& me = mine_.me;
  Say("chat", ChatRequestData{me.TeamId, ChatCodes::System, CodeOf(subType), me.UId, me.Name, words});
}
void TeamDBController::Delete(const std::string& chatId) {
  Say("deleteChat", DeleteChatRequestData{mine_.me.TeamId, chatId});
}

static DBResult<> Ended(bool isSaid) { return {isSaid ? DBErrorCode::None : DBErrorCode::TransactionFail}; }

Task<DBResult<>> TeamDBController::SendChatMessageAsync(std::string teamId, std::string userId, std::string userName,
                                                        ChatType type, std::string message, ChatSubType subType) {
  if (const DBErrorCode error = WhyNot(false); error != DBErrorCode::None) co_return DBResult<>{error};
  if (type == ChatType::Normal && !MayChat()) co_return DBResult<>{DBErrorCode::AgeRestricted};
  if (type == ChatType::Normal && IsTeamChatBanned()) co_return DBResult<>{DBErrorCode::ChatBannedUser};
  const ChatRequestData line{teamId, CodeOf(type), CodeOf(subType), userId, userName, message};
  co_return Ended(co_await talk_.Say("chat", line));
}

Task<DBResult<>> TeamDBController::SendNormalChatMessageAsync(std::string message) {
  if (const DBErrorCode error = WhyNot(); error != DBErrorCode::None) co_return DBResult<>{error};
  const User me = mine_.me;
  const DBResult<> result = co_await SendChatMessageAsync(me.TeamId, me.UId, me.Name, ChatType::Normal, message);
  if (result.IsSuccess()) TeamLogHelper::SendTeamLog(TeamLogAction::Chat, mine_.team);
  co_return result;
}

Task<DBResult<>> TeamDBController::DeleteChatMessageAsync(std::string teamId, std::string chatId) {
  if (const DBErrorCode error = WhyNot(false); error != DBErrorCode::None) co_return DBResult<>{error};
  co_return Ended(co_await talk_.Say("deleteChat", DeleteChatRequestData{teamId, chatId}));
}

void TeamDBController::SendLogForTeamRewardAction(const std::string& teamRewardEvent) const {
  TeamLogHelper::SendTeamLog(TeamLogAction::Team_reward, mine_.team, teamRewardEvent);
}

// ---- lives ----

const ChatMessage* TeamDBController::GetHeartMessage(const std::string& userId) const {
  const auto found = std::ranges::find_if(chats_, [&](const ChatMessage& message) {
    return message.Type == ChatType::HeartRequest && message.SenderId == userId;
  });
  return found == chats_.end() ? nullptr : &*found;
}

// Those that were sent while the player was away. The server is spared: once an hour, however often the line comes
// back.
void TeamDBController::AskForHearts() {
  const double now = World::Current().clock.Real();
  if (!corlet_->EnableHeartSystem() || now < nextHeartCheck_) return;
  nextHeartCheck_ = now + 3600;
  Say("checkHeartMessage", SendInfo{mine_.me.UId});
}

Task<DBResult<>> TeamDBController::RequestHeartAsync() {
  if (const DBErrorCode error = WhyNot(); error != DBErrorCode::None) co_return DBResult<>{error};
  const User& me = mine_.me;
  if (const ChatMessage* former = GetHeartMessage(me.UId)) Delete(former->UId);
  const RequestHeartData request{me.TeamId, ChatCodes::HeartRequest, me.UId, me.Name,
                                 corlet_->GetHeartRequestSystemMessage(me.Name)};
  if (!co_await talk_.Say("requestHeart", request)) co_return DBResult<>{DBErrorCode::TransactionFail};
  TeamLogHelper::SendTeamLog(TeamLogAction::Ask_Lives, mine_.team);
  UniversalUtility::InvokeSafely([this] { corlet_->AfterRequestHeart(); });
  co_return DBResult<>{};
}

// Each help waits for its own confirmation: the player's id at that request, or the end of a request that has enough.
Task<DBResult<>> TeamDBController::SendHeartAsync(ChatMessage heartMessage) {
  if (const DBErrorCode error = WhyNot(); error != DBErrorCode::None) co_return DBResult<>{error};
  const auto isCounted = [this, id = heartMessage.UId] {
    const auto request = std::ranges::find(chats_, id, &ChatMessage::UId);
    return request == chats_.end() || std::ranges::count(request->HeartSenderIdList, mine_.me.UId) > 0;
  };
  if (isCounted()) co_return DBResult<>{DBErrorCode::AlreadySendHeart};
  const User me = mine_.me;
  const HeartSendData heart{me.TeamId, heartMessage.SenderId, me.UId, me.Name};
  if (!co_await talk_.Say("sendHeart", heart)) co_return DBResult<>{DBErrorCode::TransactionFail};
  if (!co_await UntilOrTimeout(isCounted, 2)) {
    TSNLogger::LogWarning("TeamDBController :: SendHeartAsync : TimeoutException");
    HearHeartCount({me.TeamId, heartMessage.SenderId, me.UId});
    rooms_.erase(me.TeamId);
    EnterRooms();
  }
  MyTeam next = mine_;
  ++next.me.HelpCount;
  Become(std::move(next));
  UploadMyTeamMemberMetaDataAsync().Forget();
  TeamLogHelper::SendTeamLog(TeamLogAction::Help, mine_.team);
  UniversalUtility::InvokeSafely([this] { corlet_->AfterSendHeart(); });
  co_return DBResult<>{};
}

// ---- those who want to join ----

void TeamDBController::AnswerRequest(const ChatMessage& joinRequest, bool isAccepted) {
  Say("joinPrivateTeamResult", JoinPrivateTeamResultRequest{mine_.me.TeamId, isAccepted, joinRequest.SenderId});
  Delete(joinRequest.UId);
}

Task<DBResult<>> TeamDBController::AcceptJoinRequestAsync(ChatMessage joinRequest) {
  const DBResult<> result = co_await SetRank(joinRequest.SenderId, MemberRank::Member);
  const bool isGone = result.error == DBErrorCode::NotExistUserID || result.error == DBErrorCode::AlreadyHasJoinedTeam;
  if (result.IsSuccess() || isGone) AnswerRequest(joinRequest, result.IsSuccess());
  if (!result.IsSuccess()) co_return result;
  // By this line in his own name the new member's game learns of it.
  Say("chat",
      ChatRequestData{mine_.me.TeamId, ChatCodes::System, ChatCodes::AcceptJoin, joinRequest.SenderId,
                      joinRequest.Sender, corlet_->GetMemberAcceptedSystemMessage(joinRequest.Sender, mine_.me.Name)});
  SayAsSystem(ChatSubType::Join, corlet_->GetMemberJoinedSystemMessage(joinRequest.Sender));
  ++wanted_;
  co_return result;
}

Task<DBResult<>> TeamDBController::DeclineJoinRequestAsync(ChatMessage joinRequest) {
  if (const DBErrorCode error = WhyNot(false); error != DBErrorCode::None) co_return DBResult<>{error};
  const RefuseJoinRequest question{joinRequest.SenderId, mine_.me.TeamId};
  const DBErrorCode error = (co_await Ask(&TeamRequests::refuseJoin, question)).error;
  if (error != DBErrorCode::None && error != DBErrorCode::NotAwaitingUser) co_return DBResult<>{error};
  AnswerRequest(joinRequest, false);
  TeamLogHelper::SendTeamLog(TeamLogAction::Decline, mine_.team);
  co_return DBResult<>{error};
}

// ---- what is heard ----

// An event, and who hears its record.
struct TeamDBController::Ear {
  std::string_view event;
  void (*hear)(TeamDBController& controller, const engine::Json& record);

  template <class Record>
  static void Read(TeamDBController& controller, const engine::Json& json,
                   void (TeamDBController::*hear)(const Record&)) {
    Record record{};
    engine::FromJson(json, record, {.skipBad = true});
    (controller.*hear)(record);
  }
  template <auto method>
  static void On(TeamDBController& controller, const engine::Json& json) {
    Read(controller, json, method);
  }
};

void TeamDBController::Hear(const std::string& event, const engine::Json& record) {
  static constexpr Ear ears[] = {
      {"chat", Ear::On<&TeamDBController::HearLine>},
      {"chatlog", Ear::On<&TeamDBController::HearHistory>},
      {"deleteChat", Ear::On<&TeamDBController::HearDeletion>},
      {"kick", Ear::On<&TeamDBController::HearKick>},
      {"heartReceive", Ear::On<&TeamDBController::HearHeart>},
      {"heartMessage", Ear::On<&TeamDBController::HearHearts>},
      {"receiveGift", Ear::On<&TeamDBController::HearGift>},
      {"raiseHeartCount", Ear::On<&TeamDBController::HearHeartCount>},
  };
  for (const Ear& ear : ears)
    if (ear.event == event) ear.hear(*this, record);
}

void TeamDBController::HearLine(const ChatLogData& line) {
  // Somebody has let the player in.
  if (!HasTeam() && line.userId == mine_.me.UId && line.type == ChatCodes::System) ++wanted_;
  if (!HasTeam() || line.teamId != mine_.team.UId || line._id.empty()) return;
  ChatMessage message = ToMessage(line);
  if (message.Type == ChatType::Normal && !MayChat()) return;
  // Somebody has come or gone, or has another rank.
  if (message.Type == ChatType::System && message.SenderId != mine_.me.UId) ++wanted_;
  const auto known = std::ranges::find(chats_, message.UId, &ChatMessage::UId);
  if (known == chats_.end())
    chats_.push_back(std::move(message));
  else
    *known = std::move(message);
  OnMyChatValueChanged.ThrottleInvoke(chats_);
}

void TeamDBController::HearHistory(const Rows<ChatLogData>& lines) {
  chats_ = ToHistory(lines, mine_.team.UId);
  if (!MayChat()) std::erase_if(chats_, [](const ChatMessage& message) { return message.Type == ChatType::Normal; });
  OnMyChatValueChanged.ThrottleInvoke(chats_);
}

void TeamDBController::HearDeletion(const DeleteChatResponseData& deletion) {
  if (!HasTeam()) ++wanted_;  // whoever waits hears only of his own request: somebody has answered it
  if (std::erase_if(chats_, [&](const ChatMessage& message) { return message.UId == deletion.chatId; }) > 0)
    OnMyChatValueChanged.ThrottleInvoke(chats_);
}

void TeamDBController::HearGift(const GiftResponseData& gift) {
  const auto line = std::ranges::find(chats_, gift.chatId, &ChatMessage::UId);
  if (!gift.success || line == chats_.end()) return;
  line->CanReceiveReward = false;
  OnMyChatValueChanged.ThrottleInvoke(chats_);
}

void TeamDBController::HearKick(const KickData& kick) {
  if (kick.userId == mine_.me.UId) ++wanted_;
}

void TeamDBController::HearHeart(const HeartReceivedData& heart) {
  if (HasTeam() && !heart.userName.empty()) corlet_->AfterReceiveHeart({.SenderName = heart.userName});
}

// Lives that have waited at the server. It lists them until it hears that they have come, and may not hear it: so the
// last list stays known, in one save with the lives, and nothing of it comes twice.
void TeamDBController::HearHearts(const Rows<HeartData>& hearts) {
  if (hearts.empty()) return;
  engine::Preferences::Scope save;
  JsonPlayerPrefs<std::vector<std::string>> received{"TSNCorlet_ReceivedHearts"};
  const std::vector<std::string> known = received.Get();
  std::vector<std::string> ids;
  for (const HeartData& heart : hearts) {
    ids.push_back(heart._id);
    if (std::ranges::count(known, heart._id) == 0)
      corlet_->AfterReceiveHeart({heart._id, heart.userId, heart.senderName});
  }
  received.Set(ids);
  if (save.End()) Say("heartMessageReceive", SendInfo{mine_.me.UId});
}

void TeamDBController::HearHeartCount(const RaiseHeartCountReceivedData& count) {
  const auto request = std::ranges::find_if(chats_, [&](const ChatMessage& message) {
    return message.Type == ChatType::HeartRequest && message.SenderId == count.requestUserId;
  });
  if (request == chats_.end()) return;
  std::vector<std::string>& senders = request->HeartSenderIdList;
  if (std::ranges::count(senders, count.senderUserId) == 0) senders.push_back(count.senderUserId);
  if (senders.size() >= mostHearts) chats_.erase(request);
  OnMyChatValueChanged.ThrottleInvoke(chats_);
}
