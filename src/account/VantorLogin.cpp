// The login of the account, in the background of every start.

#include <algorithm>

#include "account/Backend.h"
#include "account/Help.h"
#include "account/SocialLink.h"
#include "account/VantorAlerts.h"
#include "account/VantorState.h"
#include "analytics/AnalyticsHelper.h"
#include "engine/data/EnumName.h"
#include "engine/device/LifeCycle.h"
#include "engine/net/Http.h"
#include "foundation/Assertion.h"
#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"
#include "platform/FirebaseInitializer.h"

namespace vantor {

using engine::NameOf;
using TYPE = LoginBridge::TYPE;

// ---- how an attempt ends ----

static void EndAttempt(LoginResult result, TYPE type, std::string failReason = {}) {
  if (!failReason.empty()) TSNLogger::Log("VantorHelper :: InitAsync :: fail : " + failReason);
  VantorState& state = VantorState::Current();
  state.SetCurrentState(IsSuccess(result) ? LoginState::Connected : LoginState::Disconnected);
  state.isInitFinished = true;
  state.initFailReason = std::move(failReason);
  // A missing network tells nothing about the server, so the flag from the attempt before stays
  // and WaitReady can still try again.
  if (result != LoginResult::NetworkError)
    state.isInitFailedByServiceUnavailable = result == LoginResult::ServiceUnavailable;
  // Comes last, so listeners find state, reason and flags already set.
  state.onCompleteInit(result, type);
}

static void EndAttempt(ErrorCode error, TYPE type, const std::string& failReason) {
  if (error == ErrorCode::ServiceUnavailable)
    EndAttempt(LoginResult::ServiceUnavailable, type, "service unavailable");
  else
    EndAttempt(LoginResult::TSNLoginFail, type, failReason);
}

// The account that this device was linked with cannot be used here: the player goes on as a guest.
static RaisingTask<> FinishInitWithSocialLogout(LoginBridge* bridge) {
  // The device's own account is already logged in, so losing the link still counts as a success.
  // Unlike SocialLogout this raises no logout event.
  TSNLogger::Log("VantorHelper :: InitAsync :: FinishInitWithSocialLogout");
  Assertion::Check(bridge, "VantorHelper.FinishInitWithSocialLogout bridge instance is null");
  if (bridge) {
    co_await Until([bridge] { return bridge->IsReady(); });
    bridge->Logout();
  }
  VantorState::SetLoggedInType(TYPE::NONE);
  EndAttempt(LoginResult::Success, TYPE::NONE);
}

// ---- accounts that end the game ----

// The next start finds an empty device, and makes a new account.
static RaisingTask<> ForgetPlayerAndQuit(Task<> (*showAlert)()) {
  // Marked before the alert: if the program is closed while it shows, the next start still empties
  // the device.
  VantorState::MarkAccountDeleted();
  co_await showAlert();
  engine::LifeCycle::Current().Quit();
}

static RaisingTask<> HandleLoginBan() {
  TSNLogger::Log("VantorHelper.HandleLoginBan: LoginBan detected. cleanup account.");
  // A failure is only logged: the device forgets the account whether or not the server deleted it.
  const auto answer = co_await Backend::DeleteId(VantorHelper::AccessToken());
  if (!answer)
    TSNLogger::LogWarning("VantorHelper.HandleLoginBan: DeleteId fail. " + NameOf(answer.error) + " / " +
                          answer.reason);
  if (VantorHelper::IsSocialLoggedIn()) co_await VantorHelper::SocialLogout();
  co_await ForgetPlayerAndQuit(ShowLoginBanAlert);
}

// Only the answer may have been lost.
static RaisingTask<bool> IsDeleted() {
  const LoginInfo account = VantorState::Current().Info().value();
  const auto login = co_await Backend::Login({account.userId, account.password});
  // A refusal with this word proves that the account is gone; any other answer, or silence, counts
  // as not deleted.
  co_return login.IsRefusal() && login->result == "deleted";
}

static RaisingTask<std::string> WhyNotDeleted() {
  if (!VantorHelper::IsReady()) co_return "Not Logined";
  if (!co_await HasOwnerSignedIn()) co_return VantorHelper::ownerIsMissing;
  const auto answer = co_await Backend::DeleteId(VantorHelper::AccessToken());
  // Silence leaves it open whether the account is gone, so a login asks. A refusal is taken as it
  // is.
  if (answer || (answer.IsSilence() && co_await IsDeleted())) co_return "";
  co_return "DeleteId fail. " + NameOf(answer.error) + " / " + answer.reason;
}

Task<ErrorReason> VantorHelper::DeleteUser() {
  const std::string reason = co_await WhyNotDeleted();
  if (reason.empty()) co_return ErrorReason::Ok();
  AnalyticsHelper::LogAccountDeleteFailed(reason);
  // The text goes out unchanged, because AccountDeletionHelper compares it with ownerIsMissing to
  // pick its popup.
  co_return ErrorReason{.reason = reason};
}

// ---- the steps of an attempt ----

static RaisingTask<bool> CheckNetworkConnectivity(TYPE type) {
  const bool hasDeviceNetwork = engine::CurrentReachability() != engine::Reachability::None;
  const WebRequestError error = co_await Backend::CheckNetwork();
  // An outage comes first: even with no device network it ends as ServiceUnavailable, which
  // WaitReady can try again, and not as NetworkError.
  if (error.IsServiceUnavailable()) {
    EndAttempt(ErrorCode::ServiceUnavailable, type, {});
    co_return false;
  }
  if (hasDeviceNetwork && error.IsSuccess()) co_return true;
  EndAttempt(LoginResult::NetworkError, type, "Network is not connected");
  co_return false;
}

static RaisingTask<> HandleFirstLogin(TYPE type) {
  TSNLogger::Log("First Login. try CreateId");
  auto [error, message, account] = co_await Backend::CreateId();
  // An answer without both parts is made a failure, since Info would discard such an account at
  // the next start.
  if (error == ErrorCode::None && (account.userId.empty() || account.password.empty())) {
    error = ErrorCode::DeserializeFailed;
    message = "the answer holds no account";
  }
  if (error != ErrorCode::None) {
    if (error != ErrorCode::ServiceUnavailable)
      AnalyticsHelper::LogEvent("VantorCreateIdFail", NameOf(error), message, NameOf(type));
    co_return EndAttempt(error, type, "CreateId fail. Backend.CreateId error:" + NameOf(error) + " message:" + message);
  }
  VantorState& state = VantorState::Current();
  state.SetInfo({account.userId, account.password, ""});
  state.accessToken = account.accessToken;
  TSNLogger::Log("Success CreateId : " + account.userId);
  AnalyticsHelper::SetUserProperty("VantorId", account.userId);
  // The new account is linked with nobody, so a type still stored from before is reset before the
  // attempt ends.
  if (type != TYPE::NONE) co_await VantorHelper::SocialLogout();
  EndAttempt(LoginResult::Success, type);
}

// False when the attempt has ended, or the game does.
static RaisingTask<bool> AttemptLogin(LoginInfo account, TYPE type) {
  const auto [error, message, reply] = co_await Backend::Login({account.userId, account.password});
  // Tested before the other errors, because a deleted account also arrives as ServerError and
  // would otherwise end as a plain login failure.
  if (error == ErrorCode::ServerError && reply.result == "deleted") {
    co_await ForgetPlayerAndQuit(ShowAccountDeletedAlert);
    co_return false;
  }
  // Set anew by each login that gets here, so a later one that goes through, or one that meets an
  // outage, clears it.
  VantorState::Current().isRefused = error == ErrorCode::ServerError;
  if (error != ErrorCode::None) {
    EndAttempt(error, type, "Login fail. Backend.Login error:" + NameOf(error) + " message:" + message);
    co_return false;
  }
  VantorState& state = VantorState::Current();
  state.accessToken = reply.accessToken;
  if (reply.accessToken.empty()) {
    EndAttempt(LoginResult::TSNLoginFail, type, "Login fail. empty AccessToken");
    co_return false;
  }
  state.TakeBans(reply.ban_infos);
  // Only Loginban ends the game; with other bans the login goes on and BanInfos tells of them.
  const bool isBanned = std::ranges::count(state.banInfos, RestrictionType::Loginban, &BanRestriction::reason) > 0;
  if (isBanned) co_await HandleLoginBan();
  co_return true;
}

// Another device may have moved the link meanwhile, or ended it. Whoever hears nothing of that is still signed in.
static RaisingTask<> HandleSocialLogin(TYPE type) {
  LoginBridge* bridge = VantorHelper::GetLoginBridge(type);
  if (!bridge || bridge->UniqueId().empty()) co_return co_await FinishInitWithSocialLogout(bridge);
  const auto linked = co_await Backend::GetSocialId(VantorHelper::AccessToken(), SocialIdOf(*bridge));
  // The server knows no such link, so the device drops it too. This is tested before the failures
  // below, which keep the link.
  if (linked->result == "not found") co_return co_await FinishInitWithSocialLogout(bridge);
  if (linked && linked->userId == VantorHelper::UserId()) NotePerson(*bridge);
  // Three cases keep things as they are: no usable answer, no account named, or our own. With a1
  // here, an answer of a1 ends in Success, and b2 goes on to the choice.
  if (!linked || linked->userId.empty() || linked->userId == VantorHelper::UserId())
    co_return EndAttempt(LoginResult::Success, type);
  VantorState::Current().SetCurrentState(LoginState::DuplicateLogin);
  const auto chosen = co_await ChooseAccount(*bridge, {linked->userId, linked->password}, false);
  // Rests on the order of the enum: SelectClient is 0 and SelectServer 1, while Error 2 and Closed
  // 3 leave the question open. The attempt is a success either way, and the state goes back to
  // Connected.
  const bool isResolved = chosen <= ResolveDuplicateLoginResult::SelectServer;
  EndAttempt(isResolved ? LoginResult::SuccessWithResolveDuplicateLogin : LoginResult::Success, type);
}

static RaisingTask<> HandleExistingAccount(LoginInfo account, TYPE type) {
  TSNLogger::Log("try Login by local userId : " + account.userId);
  AnalyticsHelper::SetUserProperty("VantorId", account.userId);
  if (!co_await AttemptLogin(std::move(account), type)) co_return;
  if (type == TYPE::NONE)
    EndAttempt(LoginResult::Success, type);
  else
    co_await HandleSocialLogin(type);
}

static RaisingTask<> Attempt(TYPE type) {
  if (!co_await CheckNetworkConnectivity(type)) co_return;
  // A copy, since SetInfo may replace the account during the waits. If Info throws, InitAsync ends
  // the attempt as failed, so no new account is written over one that could not be opened.
  if (const std::optional<LoginInfo> account = VantorState::Current().Info())
    co_await HandleExistingAccount(*account, type);
  else
    co_await HandleFirstLogin(type);
}

// An attempt always ends: others wait for it.
static Task<> InitAsync() {
  VantorHelper::OnBeforeInit()();
  const TYPE type = VantorHelper::LoggedInType();
  VantorState::Current().SetCurrentState(LoginState::TryConnect);
  try {
    co_await Attempt(type);
  } catch (const std::exception& error) {
    LogCaught(std::source_location::current());
    // Exceptions from the steps arrive here; without this end isInitFinished would stay false and
    // WaitReady would wait on.
    EndAttempt(LoginResult::TSNLoginFail, type, error.what());
  }
}

// ---- who asks for one ----

static void TellWhoIsLoggedIn(LoginResult result, TYPE) {
  const std::optional<std::string> userId = VantorHelper::UserId();
  if (!userId) return;
  if (IsSuccess(result) && AnalyticsHelper::MayTell())
    FirebaseInitializer::SetUserPropertyWithInitSafety("vantor_user_id", *userId);
  // The id of a failed login goes under a key of its own. MayTell holds back only the Firebase
  // property.
  Help::SetCustomMetaData(IsSuccess(result) ? "vantor_user_id" : "vantor_fail_user_id", *userId);
}

void VantorHelper::Init() {
  OnCompleteInit().Add(TellWhoIsLoggedIn);
  OnCompleteSocialLogin().Add(TellWhoIsLoggedIn);
  InitAsync().Forget();
}

Task<> VantorHelper::ManualInitAsync() {
  const LoginState state = CurrentState();
  if (state != LoginState::Disconnected && state != LoginState::DuplicateLogin) {
    TSNLogger::LogWarning("VantorHelper :: ManualInitAsync : already " + NameOf(state));
    co_return;
  }
  // Lowered first, so WaitReady waits for this attempt and does not take the end of the last one
  // for it.
  VantorState::Current().isInitFinished = false;
  co_await InitAsync();
}

static Task<bool> RetryInitAfterServiceUnavailable() {
  const bool isServerBack =
      VantorState::Current().isInitFailedByServiceUnavailable && !VantorHelper::IsServiceUnavailable();
  // Disconnected is asked for so that a running attempt is not doubled and an expired session not
  // revived.
  if (!isServerBack || VantorHelper::CurrentState() != LoginState::Disconnected) co_return false;
  TSNLogger::Log("VantorHelper :: WaitReady : retry init after service unavailable");
  co_await VantorHelper::ManualInitAsync();
  co_return VantorHelper::CurrentState() == LoginState::Connected;
}

Task<bool> VantorHelper::WaitReady() {
  co_await Unhurried(Until(IsInitFinished));
  // DuplicateLogin is no failure: callers are held until the state is Connected.
  if (CurrentState() == LoginState::DuplicateLogin)
    co_await Unhurried(Until([] { return CurrentState() == LoginState::Connected; }));
  // The retry is tried only when the state is not Connected; an expired session gives false
  // without another login.
  if (CurrentState() == LoginState::Connected || co_await RetryInitAfterServiceUnavailable()) co_return true;
  TSNLogger::Log("VantorHelper :: fail end WaitReady : CurrentState == " + NameOf(CurrentState()));
  co_return false;
}

}  // namespace vantor
