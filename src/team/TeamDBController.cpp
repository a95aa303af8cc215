#include "team/TeamDBController.h"

#include <algorithm>

#include "account/VantorHelper.h"
#include "net/NetworkChecker.h"
#include "utilities/Collections.h"

TeamDBController::TeamDBController() : corlet_(std::make_unique<Corlet>()) {}
TeamDBController::~TeamDBController() = default;

bool TeamDBController::Initialize(std::unique_ptr<Corlet> corlet) {
  if (isInitialized_) return false;
  isInitialized_ = true;
  corlet_ = std::move(corlet);
  networkListener_ = GlobalNetworkChecker::AddListener([this](bool isReachable) {
    isConnected_ = isReachable;
    OnConnectionChanged.ThrottleInvoke(isReachable);
  });
  return true;
}

void TeamDBController::Clear() {
  GlobalNetworkChecker::RemoveListener(networkListener_);
  isInitialized_ = isConnected_ = false;
}

bool TeamDBController::IsTeamDBValid() const { return isConnected_ && isInitialized_ && VantorHelper::IsReady(); }
bool TeamDBController::IsSocketConnected() const { return false; }
bool TeamDBController::IsMyUserExist() const { return !me_.Name.empty(); }
bool TeamDBController::IsPendingTeamId(const std::string& teamId) const {
  return std::ranges::count(pendingTeamIds_, teamId) > 0;
}

const ChatMessage* TeamDBController::GetHeartMessage(const std::string& userId) const {
  const auto found = std::ranges::find_if(chats_, [&](const ChatMessage& message) {
    return message.Type == ChatType::HeartRequest && message.SenderId == userId;
  });
  return found == chats_.end() ? nullptr : &*found;
}

bool TeamDBController::IsTeamChatBanned() {
  return std::ranges::count(VantorHelper::BanInfos(), vantor::RestrictionType::TeamChatBan, &BanRestriction::reason) >
         0;
}

// ---- there is no server for teams yet ----

Task<bool> TeamDBController::UpdateMyInfoAsync() { co_return false; }
Task<bool> TeamDBController::ManuallyConnectSocketAsync() { co_return false; }
Task<DBResult<Team>> TeamDBController::GetTeamInfoAsync(std::string, bool) {
  co_return DBResult<Team>{DBErrorCode::NoInternetConnection};
}
Task<DBResult<std::vector<Team>>> TeamDBController::GetTeamListAsync(std::string, int, bool) {
  co_return DBResult<std::vector<Team>>{DBErrorCode::NoInternetConnection};
}
Task<DBResult<std::vector<Team>>> TeamDBController::SearchTeamAsync(std::string, std::string, int) {
  co_return DBResult<std::vector<Team>>{DBErrorCode::NoInternetConnection};
}
Task<DBResult<Team>> TeamDBController::CreateMyTeamAsync(std::string, std::string, int, int, bool) {
  co_return DBResult<Team>{DBErrorCode::NoInternetConnection};
}
Task<DBResult<>> TeamDBController::JoinTeamAsync(std::string, std::string) {
  co_return DBResult<>{DBErrorCode::NoInternetConnection};
}
Task<DBResult<>> TeamDBController::EditTeamAsync(int, std::string, bool, int) {
  co_return DBResult<>{DBErrorCode::NoInternetConnection};
}
Task<DBResult<>> TeamDBController::LeaveTeamAsync() { co_return DBResult<>{DBErrorCode::NoInternetConnection}; }
Task<DBResult<>> TeamDBController::PromoteMemberAsync(std::string) {
  co_return DBResult<>{DBErrorCode::NoInternetConnection};
}
Task<DBResult<>> TeamDBController::DemoteMemberAsync(std::string) {
  co_return DBResult<>{DBErrorCode::NoInternetConnection};
}
Task<DBResult<>> TeamDBController::KickMemberAsync(std::string, std::string) {
  co_return DBResult<>{DBErrorCode::NoInternetConnection};
}
Task<DBResult<>> TeamDBController::ChangeNameAsync(std::string) {
  co_return DBResult<>{DBErrorCode::NoInternetConnection};
}
Task<DBResult<>> TeamDBController::UpdateMyScoreAsync(int, int) {
  co_return DBResult<>{DBErrorCode::NoInternetConnection};
}
Task<DBResult<>> TeamDBController::UploadMyTeamMemberMetaDataAsync() {
  co_return DBResult<>{DBErrorCode::NoInternetConnection};
}
Task<DBResult<>> TeamDBController::SendNormalChatMessageAsync(std::string) {
  co_return DBResult<>{DBErrorCode::NoInternetConnection};
}
Task<DBResult<>> TeamDBController::SendChatMessageAsync(std::string, std::string, std::string, ChatType, std::string,
                                                        ChatSubType) {
  co_return DBResult<>{DBErrorCode::NoInternetConnection};
}
Task<DBResult<>> TeamDBController::DeleteChatMessageAsync(std::string, std::string) {
  co_return DBResult<>{DBErrorCode::NoInternetConnection};
}
Task<DBResult<>> TeamDBController::RequestHeartAsync() { co_return DBResult<>{DBErrorCode::NoInternetConnection}; }
Task<DBResult<>> TeamDBController::SendHeartAsync(ChatMessage) {
  co_return DBResult<>{DBErrorCode::NoInternetConnection};
}
Task<DBResult<>> TeamDBController::AcceptJoinRequestAsync(ChatMessage) {
  co_return DBResult<>{DBErrorCode::NoInternetConnection};
}
Task<DBResult<>> TeamDBController::DeclineJoinRequestAsync(ChatMessage) {
  co_return DBResult<>{DBErrorCode::NoInternetConnection};
}
void TeamDBController::SendLogForTeamRewardAction(const std::string&) const {}
