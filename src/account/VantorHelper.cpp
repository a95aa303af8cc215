/*
 * Holds the device's account and the state of its login. The account lies sealed in Preferences:
 * Info reads it at first need and keeps it in memory, SetInfo writes both entries and replaces
 * what is in memory. The state of the run lies in VantorState, from which the static methods of
 * VantorHelper mostly read. Login bridges are added first and then found by the type that
 * Preferences remembers. CheckAccountDeletion belongs before all this, since it empties what the
 * others read.
 */
#include "account/VantorHelper.h"

#include "account/VantorState.h"
#include "engine/data/Codecs.h"
#include "engine/data/EnumName.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/data/Secrets.h"
#include "foundation/Assertion.h"
#include "foundation/Guard.h"
#include "foundation/RecordAside.h"
#include "foundation/TSNLogger.h"
#include "net/CacheFile.h"
#include "net/LogFolder.h"
#include "net/WebRequestHelper.h"

using engine::Preferences;

namespace vantor {

// The account lies there twice, the second time with a check: one wrong character must not cost it.
static constexpr const char *infoKey = "VANTOR_LOGIN_INFO", *copyKey = "VANTOR_LOGIN_INFO.copy";
static constexpr const char* typeKey = "LH_LOGGEDIN_TYPE";
static constexpr const char* deletedKey = "ACCOUNT_DELETED_BY_VANTOR";
// Begins what is enciphered. Older versions kept it as it is.
static constexpr std::string_view sealed = "sealed:";

VantorState& VantorState::Current() { return World::Current().Own<VantorState>(); }

// ---- the stored account ----

// An empty record for a text that is none. What is wrong with it stays untold, since readers quote.
static LoginInfo ReadAccount(const std::string& stored) try {
  return engine::FromJsonText<LoginInfo>(stored);
} catch (const engine::JsonError&) {
  // The empty userId makes Info put the text aside and delete both entries. Other exceptions pass
  // through.
  return {};
}

static std::string Seal(const std::string& secret) { return std::string(sealed) + engine::Secrets::Encipher(secret); }
static std::string Unseal(const std::string& stored) {
  if (!stored.starts_with(sealed)) return stored;
  // No value becomes an empty text, and an empty password makes Info drop the account. An
  // exception leaves Info before anything is deleted.
  return engine::Secrets::Decipher(stored.substr(sealed.size())).value_or("");
}

const std::optional<LoginInfo>& VantorState::Info() {
  if (info_) return info_;
  const std::optional<std::string> copy = engine::Checked(Preferences::GetText(copyKey));
  // The copy wins when its check holds; the plain entry serves only when it does not.
  const std::string stored = copy.value_or(Preferences::GetText(infoKey));
  if (stored.empty()) return info_;
  LoginInfo account = ReadAccount(stored);
  account.password = Unseal(account.password);
  if (account.person) account.person = Unseal(*account.person);
  // Without both parts no login is possible. Once the entries are gone Info gives nothing, and the
  // next attempt creates an account.
  if (account.userId.empty() || account.password.empty()) {
    SetRecordAside(infoKey);
    for (const char* key : {infoKey, copyKey}) Preferences::Delete(key);
  } else if (copy == Preferences::GetText(infoKey)) {
    info_ = std::move(account);
  } else {
    // The entries differ, or the copy is missing or damaged, so both are written anew from the
    // account just read.
    SetInfo(std::move(account));
  }
  return info_;
}

void VantorState::SetInfo(LoginInfo account) {
  // Only the stored record is sealed; memory keeps the plain values that the login sends.
  LoginInfo stored{account.userId, Seal(account.password), account.person};
  if (stored.person && !stored.person->empty()) stored.person = Seal(*stored.person);
  const std::string text = engine::ToJsonText(stored, {.leaveOutEmpty = true});
  Preferences::SetText(infoKey, text);
  Preferences::SetText(copyKey, engine::WithCheck(text));
  info_ = std::move(account);
}

// Info can throw, and callers then get nothing, just as without an account.
std::optional<std::string> VantorHelper::UserId() try {
  const std::optional<LoginInfo>& account = VantorState::Current().Info();
  if (!account) return std::nullopt;
  return account->userId;
}
FAILS_WITH(std::nullopt)

bool VantorHelper::IsMine(const std::string& nameOnNote) {
  // Without an account the right side is empty: a note named a1 is then not ours, a note without a
  // name is.
  return nameOnNote.empty() || nameOnNote == UserId().value_or("");
}

void VantorState::MarkAccountDeleted() { Preferences::SetInt(deletedKey, 1); }

void VantorHelper::CheckAccountDeletion() {
  // Either mark is enough. DeleteAll removes the marks too, so the start after this one keeps its
  // data.
  if (Preferences::GetInt(deletedKey) == 0 && Preferences::GetInt("ACCOUNT_DELETED") == 0) return;
  Preferences::DeleteAll();
  Preferences::Save();
  LogFolder::Clear();
  CacheFile::DeleteAll();
}

// ---- the session ----

void VantorState::SetCurrentState(LoginState next) {
  // The event comes before the assignment, so a listener can tell an expiry during TryConnect from
  // one while Connected. A second expiry in a row raises nothing.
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
// Tests the same two conditions as IsReady, so the text is empty exactly when that is true.
std::string VantorHelper::IsReadyFalseReason() {
  if (CurrentState() != LoginState::Connected)
    return "CurrentState ( " + engine::NameOf(CurrentState()) + " ) is not connected";
  return AccessToken().empty() ? "AccessToken is null or empty" : "";
}

bool VantorHelper::IsServiceUnavailable() { return WebRequestHelper::IsServiceUnavailable(); }
bool VantorHelper::IsDisconnectedByServiceUnavailable() {
  // The flag outlives the outage: it stays until a later attempt succeeds or fails for a reason
  // other than the network or an outage.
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
Event<>& VantorHelper::OnAccountChanged() { return VantorState::Current().onAccountChanged; }

// ---- outside accounts ----

LoginBridge::TYPE VantorHelper::LoggedInType() { return static_cast<LoginBridge::TYPE>(Preferences::GetInt(typeKey)); }
void VantorState::SetLoggedInType(LoginBridge::TYPE type) { Preferences::SetInt(typeKey, static_cast<int>(type)); }

void VantorHelper::AddLoginBridge(std::unique_ptr<LoginBridge> bridge) {
  const LoginBridge::TYPE type = bridge->Type();
  // try_emplace leaves a bridge of the same type in place; the newcomer is then destroyed on
  // return.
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
  // Raised even without a bridge, and after the reset, so listeners already see a guest.
  OnCompleteSocialLogout()();
}

}  // namespace vantor
