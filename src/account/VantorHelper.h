#pragma once

#include <boost/describe.hpp>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "account/BanRestriction.h"
#include "account/LoginBridge.h"
#include "engine/data/Date.h"
#include "foundation/Host.h"
#include "foundation/TSNResult.h"

namespace vantor {

enum class LoginState : int { Connected, DuplicateLogin, Disconnected, TryConnect, SessionExpired };
BOOST_DESCRIBE_ENUM(LoginState, Connected, DuplicateLogin, Disconnected, TryConnect, SessionExpired)

enum class LoginResult : int {
  Success,
  SuccessWithResolveDuplicateLogin,
  NotSupportedSocial,
  NativeLoginFail,
  TSNLoginFail,
  NetworkError,
  ServiceUnavailable
};
BOOST_DESCRIBE_ENUM(LoginResult, Success, SuccessWithResolveDuplicateLogin, NotSupportedSocial, NativeLoginFail,
                    TSNLoginFail, NetworkError, ServiceUnavailable)
constexpr bool IsSuccess(LoginResult result) { return result <= LoginResult::SuccessWithResolveDuplicateLogin; }

enum class ResolveDuplicateLoginResult : int {
  SelectClient,  // this device's account stays, and the outside account goes over to it
  SelectServer,  // this device goes over to the outside account's
  Error,
  Closed  // the player did not choose
};

// The player's account. Everybody has one without noticing: the first start makes it, each later one logs it in, both
// in the background. Whoever needs it waits: `if (!co_await VantorHelper::WaitReady()) …`.
class VantorHelper {
 public:
  // ---- whether it can be used ----

  // Waits for the end of the login. A login that met a server out of service is tried again once that is back.
  static Task<bool> WaitReady();
  // It is logged in now.
  static bool IsReady();
  // Why not; empty if it is.
  static std::string IsReadyFalseReason();
  static LoginState CurrentState();
  // The server does not know the account, or no longer takes its password.
  static bool IsRefused();
  // The login has ended, whatever came of it.
  static bool IsInitFinished();
  // Logs in again after a failure. Nothing happens while a login runs, after a success, or once the session expired.
  static Task<> ManualInitAsync();
  // A server no longer takes our access token. That is final for this run.
  static void SetSessionExpire();

  // ---- who it is ----

  // Nothing before there is an account.
  static std::optional<std::string> UserId();
  // What waits for a server is noted in its player's name, or the next player of this device would have it. Notes from
  // before the first login belong to whoever comes.
  static bool IsMine(const std::string& nameOnNote);
  // Empty while there is none.
  static const std::string& AccessToken();
  // What the server forbids it.
  static const std::vector<BanRestriction>& BanInfos();
  static bool IsBanned() { return !BanInfos().empty(); }

  // Deletes it on the server. Whoever is signed in with an outside account signs in again first. This device keeps what
  // it has, until the next login finds the account gone.
  static Task<ErrorReason> DeleteUser();
  // Its reason where the account's owner did not sign in.
  static constexpr const char* ownerIsMissing = "Login Failed";

  // ---- whom it concerns ----

  static Event<>& OnBeforeInit();
  static Event<LoginResult, LoginBridge::TYPE>& OnCompleteInit();
  // Of the last login that failed; empty after a success.
  static const std::string& OnCompleteInitFailReason();
  // Its listeners still read the state from before.
  static Event<>& OnSessionExpired();
  static Event<LoginResult, LoginBridge::TYPE>& OnCompleteSocialLogin();
  static Event<>& OnCompleteSocialLogout();
  // This device has gone over to another account, for which servers keep other things.
  static Event<>& OnAccountChanged();

  // ---- outside accounts that it is linked with ----

  // NONE for a guest.
  static LoginBridge::TYPE LoggedInType();
  static bool IsSocialLoggedIn() { return LoggedInType() != LoginBridge::TYPE::NONE; }
  static bool IsReadyToSocialLogin() { return IsReady() && !IsSocialLoggedIn(); }
  // One of each type.
  static void AddLoginBridge(std::unique_ptr<LoginBridge> bridge);
  static LoginBridge* GetLoginBridge(LoginBridge::TYPE type);
  // Where the outside account belongs to another account, the player's games decide which of the two stays.
  static Task<LoginResult> SocialLogin(LoginBridge::TYPE type);
  static Task<> SocialLogout();

  // ---- servers out of service ----

  // Any of the studio's.
  static bool IsServiceUnavailable();
  // That, or the login failed for it.
  static bool IsDisconnectedByServiceUnavailable();
  // When the last of them is back by its own word.
  static std::optional<engine::Date> ServiceUnavailableUntilUtc();
  // The same as the player's language writes it; empty when none has said so.
  static std::string GetServiceUnavailableUntilLocalString();
  // For the player, in the device's language; empty when all servers are there.
  static std::string GetServiceUnavailableMessage();
  // The same for screens that go on with what they know.
  static std::string GetServiceUnavailableCachedDataMessage();
  static Task<> ShowServiceUnavailableAlert();

  // ---- the start of the program ----

  // First of all: after an account was deleted, nothing of its player is left on this device.
  static void CheckAccountDeletion();
  // Once everybody listens who wants to: logs in, in the background.
  static void Init();
};

}  // namespace vantor

template <>
struct engine::FailureOf<vantor::LoginResult> {
  static vantor::LoginResult Value() { return vantor::LoginResult::TSNLoginFail; }
};
template <>
struct engine::FailureOf<vantor::ResolveDuplicateLoginResult> {
  static vantor::ResolveDuplicateLoginResult Value() { return vantor::ResolveDuplicateLoginResult::Error; }
};

using vantor::LoginResult;
using vantor::LoginState;
using vantor::ResolveDuplicateLoginResult;
using vantor::VantorHelper;
