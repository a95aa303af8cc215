#include "account/VantorHelper.h"

#include "account/VantorState.h"
#include "engine/data/EnumName.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/data/Secrets.h"
#include "foundation/Assertion.h"
#include "foundation/Guard.h"
#include "foundation/RecordAside.h"
#include "foundation/TSNLogger.h"
#include "net/LogFolder.h"
#include "net/WebRequestHelper.h"

using engine::Preferences;

namespace vantor {

static constexpr const char* infoKey = "VANTOR_LOGIN_INFO";
static constexpr const char* typeKey = "LH_LOGGEDIN_TYPE";
static constexpr const char* deletedKey = "ACCOUNT_DELETED_BY_VANTOR";
// Begins an enciphered password. Older versions kept it as it is.
static constexpr std::string_view sealed = "sealed:";

VantorState& VantorState::Current() { return World::Current().Own<VantorState>(); }

// ---- the stored account ----

// An empty record for a text that is none. What is wrong with it stays untold, since readers quote.
static LoginInfo ReadAccount(const std::string& stored) try {
  return engine::FromJsonText<LoginInfo>(stored);
} catch (const engine::JsonError&) {
  return {};
}

const std::optional<LoginInfo>& VantorState::Info() {
  const std::string stored = info_ ? "" : Preferences::GetText(infoKey);
  if (stored.empty()) return info_;
  LoginInfo account = ReadAccount(stored);
  const bool isSealed = account.password.starts_with(sealed);
  if (isSealed) account.password = engine::Secrets::Decipher(account.password.substr(sealed.size())).value_or("");
  if (account.userId.empty() || account.password.empty()) {
    SetRecordAside(infoKey);
    Preferences::Delete(infoKey);
  } else if (isSealed) {
    info_ = std::move(account);
  } else {
    SetInfo(std::move(account));
  }
  return info_;
}

void VantorState::SetInfo(LoginInfo account) {
  const LoginInfo stored{account.userId, std::string(sealed) + engine::Secrets::Encipher(account.password)};
  Preferences::SetText(infoKey, engine::ToJsonText(stored));
  info_ = std::move(account);
}

std::optional<std::string> VantorHelper::UserId() try {
  const std::optional<LoginInfo>& account = VantorState::Current().Info();
  if (!account) return std::nullopt;
  return account->userId;
}
FAILS_WITH(std::nullopt)

void VantorState::MarkAccountDeleted() { Preferences::SetInt(deletedKey, 1); }

void VantorHelper::CheckAccountDeletion() {
  if (Preferences::GetInt(deletedKey) == 0 && Preferences::GetInt("ACCOUNT_DELETED") == 0) return;
  Preferences::DeleteAll();
  Preferences::Save();
  LogFolder::Clear();
}

// ---- the session ----

void VantorState::SetCurrentState(LoginState next) {
  if (next == LoginState::SessionExpired && currentState != next) onSessionExpired();
  currentState = next;
}

void VantorState::TakeBans(const std::vector<BanInfo>& infos) {
  banInfos.clear();
  for (const BanInfo& info : infos) banInfos.push_back(BanRestriction::Of(info));
}

void VantorHelper::SetSessionExpire() {
  TSNLogger::Log("--------------------------------- call SetSessionExpire !!");
  VantorState::Current().SetCurrentState(LoginState::SessionExpired);
}

LoginState VantorHelper::CurrentState() { return VantorState::Current().currentState; }
bool VantorHelper::IsInitFinished() { return VantorState::Current().isInitFinished; }
const std::string& VantorHelper::AccessToken() { return VantorState::Current().accessToken; }
const std::vector<BanRestriction>& VantorHelper::BanInfos() { return VantorState::Current().banInfos; }

bool VantorHelper::IsReady() { return CurrentState() == LoginState::Connected && !AccessToken().empty(); }
std::string VantorHelper::IsReadyFalseReason() {
  if (CurrentState() != LoginState::Connected)
    return "CurrentState ( " + engine::NameOf(CurrentState()) + " ) is not connected";
  return AccessToken().empty() ? "AccessToken is null or empty" : "";
}

bool VantorHelper::IsServiceUnavailable() { return WebRequestHelper::IsServiceUnavailable(); }
bool VantorHelper::IsDisconnectedByServiceUnavailable() {
  return IsServiceUnavailable() || VantorState::Current().isInitFailedByServiceUnavailable;
}
std::optional<engine::Date> VantorHelper::ServiceUnavailableUntilUtc() {
  return WebRequestHelper::GetServiceUnavailableUntilUtc();
}

// ---- whom it concerns ----

Event<>& VantorHelper::OnBeforeInit() { return VantorState::Current().onBeforeInit; }
bool VantorHelper::IsRefused() { return VantorState::Current().isRefused; }
Event<LoginResult, LoginBridge::TYPE>& VantorHelper::OnCompleteInit() { return VantorState::Current().onCompleteInit; }
const std::string& VantorHelper::OnCompleteInitFailReason() { return VantorState::Current().initFailReason; }
Event<>& VantorHelper::OnSessionExpired() { return VantorState::Current().onSessionExpired; }
Event<LoginResult, LoginBridge::TYPE>& VantorHelper::OnCompleteSocialLogin() {
  return VantorState::Current().onCompleteSocialLogin;
}
Event<>& VantorHelper::OnCompleteSocialLogout() { return VantorState::Current().onCompleteSocialLogout; }

// ---- outside accounts ----

LoginBridge::TYPE VantorHelper::LoggedInType() { return static_cast<LoginBridge::TYPE>(Preferences::GetInt(typeKey)); }
void VantorState::SetLoggedInType(LoginBridge::TYPE type) { Preferences::SetInt(typeKey, static_cast<int>(type)); }

void VantorHelper::AddLoginBridge(std::unique_ptr<LoginBridge> bridge) {
  const LoginBridge::TYPE type = bridge->Type();
  const bool isNew = VantorState::Current().bridges.try_emplace(type, std::move(bridge)).second;
  Assertion::Check(isNew, "VantorHelper.AddLoginBridge there is one of this type");
}

LoginBridge* VantorHelper::GetLoginBridge(LoginBridge::TYPE type) {
  const auto& bridges = VantorState::Current().bridges;
  const auto bridge = bridges.find(type);
  return bridge == bridges.end() ? nullptr : bridge->second.get();
}

Task<> VantorHelper::SocialLogout() {
  TSNLogger::Log("VantorHelper :: SocialLogout");
  if (LoginBridge* bridge = GetLoginBridge(LoggedInType())) {
    co_await Until([bridge] { return bridge->IsReady(); });
    bridge->Logout();
  }
  VantorState::SetLoggedInType(LoginBridge::TYPE::NONE);
  OnCompleteSocialLogout()();
}

}  // namespace vantor
