// Signing in with an outside account, by which the player finds this one again on another device.

#include "account/SocialLink.h"

#include "account/Backend.h"
#include "engine/data/EnumName.h"
#include "foundation/TSNLogger.h"

namespace vantor {

using TYPE = LoginBridge::TYPE;

GetSocialIdParam SocialIdOf(const LoginBridge& bridge) { return {engine::NameOf(bridge.Type()), bridge.UniqueId()}; }

static RaisingTask<bool> Link(LoginBridge& bridge, std::string previousId) {
  const GetSocialIdParam social = SocialIdOf(bridge);
  const auto reply = co_await Backend::LinkSocialId(VantorHelper::AccessToken(),
                                                    {social.socialType, social.socialId, std::move(previousId)});
  co_return bool(reply);
}

// ---- two accounts ----

RaisingTask<ResolveDuplicateLoginResult> ChooseAccount(LoginBridge& bridge, LoginInfo other, bool isPlayerWaiting) {
  using Result = ResolveDuplicateLoginResult;
  VantorState& state = VantorState::Current();
  const auto login = co_await Backend::Login({other.userId, other.password});
  // Without a token the server would be asked for this device's own game.
  if (!login || login->accessToken.empty() || !state.chooseGame) co_return Result::Error;
  const TYPE type = bridge.Type();
  const Result result =
      co_await state.chooseGame({other.userId, login->accessToken}, isPlayerWaiting, [&state, other, login, type] {
        state.SetInfo(other);
        state.accessToken = login->accessToken;
        state.TakeBans(login->ban_infos);
        VantorState::SetLoggedInType(type);
      });
  if (result == Result::SelectClient && !co_await Link(bridge, other.userId)) co_return Result::Error;
  if (result != Result::Error) VantorState::SetLoggedInType(type);
  co_return result;
}

// ---- signing in ----

static RaisingTask<LoginResult> SignIn(LoginBridge& bridge) {
  if (VantorHelper::IsServiceUnavailable()) co_return LoginResult::ServiceUnavailable;
  if (VantorHelper::AccessToken().empty()) co_return LoginResult::TSNLoginFail;
  if (!co_await bridge.Login()) co_return LoginResult::NativeLoginFail;

  const auto linked = co_await Backend::GetSocialId(VantorHelper::AccessToken(), SocialIdOf(bridge));
  if (linked.error == ErrorCode::ServiceUnavailable) co_return LoginResult::ServiceUnavailable;
  const bool isNew = linked.IsRefusal() && linked->result == "not found";
  if (!isNew && (!linked || linked->userId.empty() || linked->password.empty())) co_return LoginResult::TSNLoginFail;
  if (isNew && !co_await Link(bridge, "")) co_return LoginResult::TSNLoginFail;
  if (isNew || linked->userId == VantorHelper::UserId()) {
    VantorState::SetLoggedInType(bridge.Type());
    co_return LoginResult::Success;
  }
  const auto chosen = co_await ChooseAccount(bridge, {linked->userId, linked->password}, true);
  co_return chosen == ResolveDuplicateLoginResult::Error ? LoginResult::TSNLoginFail
                                                         : LoginResult::SuccessWithResolveDuplicateLogin;
}

// Whoever did not get in may try it as somebody else.
Task<LoginResult> VantorHelper::SocialLogin(TYPE type) {
  LoginBridge* bridge = GetLoginBridge(type);
  if (!bridge) co_return LoginResult::NotSupportedSocial;
  const LoginResult result = co_await SignIn(*bridge);
  TSNLogger::Log("VantorHelper :: SocialLogin : " + engine::NameOf(result));
  if (!IsSuccess(result)) bridge->Logout();
  OnCompleteSocialLogin()(result, type);
  co_return result;
}

}  // namespace vantor
