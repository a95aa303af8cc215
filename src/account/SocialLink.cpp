// Signing in with an outside account, by which the player finds this one again on another device.
//
// An account that somebody has signed in to belongs to him, also once he has signed out, and nobody else's sign-in is
// ever linked with it. Whoever comes after him gets an account of his own; what lies on the device goes along as a
// copy.

#include "account/SocialLink.h"

#include "account/Backend.h"
#include "engine/data/EnumName.h"
#include "engine/data/Preferences.h"
#include "foundation/TSNLogger.h"

namespace vantor {

using TYPE = LoginBridge::TYPE;

GetSocialIdParam SocialIdOf(const LoginBridge& bridge) { return {engine::NameOf(bridge.Type()), bridge.UniqueId()}; }

// ---- whose an account is ----

static std::string PersonOf(const LoginBridge& bridge) {
  const GetSocialIdParam social = SocialIdOf(bridge);
  return social.socialType + " " + social.socialId;
}

// Older versions noted only that somebody's game had gone to the cloud.
static bool IsOwnerUnknown(const LoginInfo& account) {
  return !account.person && engine::Preferences::GetInt("DUPLANE_USE_ALWAYS_SYNC") != 0;
}

static bool IsAnothers(const LoginBridge& bridge) {
  const std::optional<LoginInfo>& account = VantorState::Current().Info();
  if (!account || VantorHelper::IsSocialLoggedIn()) return false;
  const std::string owner = account->person.value_or("");
  return IsOwnerUnknown(*account) || (!owner.empty() && owner != PersonOf(bridge));
}

static void SetPerson(std::optional<std::string> person) {
  VantorState& state = VantorState::Current();
  LoginInfo account = state.Info().value();
  if (account.person == person) return;
  account.person = std::move(person);
  state.SetInfo(std::move(account));
}
void NotePerson(const LoginBridge& bridge) { SetPerson(PersonOf(bridge)); }

// What the account's owner signs in with; nothing for an account that is nobody's.
static LoginBridge* BridgeOfOwner(const LoginInfo& account) {
  for (const auto& [type, bridge] : VantorState::Current().bridges)
    if (IsOwnerUnknown(account) || account.person.value_or("").starts_with(engine::NameOf(type) + " "))
      return bridge.get();
  return nullptr;
}

static RaisingTask<bool> IsOwner(LoginBridge& bridge, LoginInfo account) {
  if (account.person) co_return *account.person == PersonOf(bridge);
  const auto linked = co_await Backend::GetSocialId(VantorHelper::AccessToken(), SocialIdOf(bridge));
  co_return linked && linked->userId == account.userId;
}

RaisingTask<bool> HasOwnerSignedIn() {
  const LoginInfo account = VantorState::Current().Info().value();
  LoginBridge* bridge = BridgeOfOwner(account);
  if (!bridge) co_return true;
  const bool isStaying = VantorHelper::IsSocialLoggedIn();
  if (!isStaying || bridge->Type() == TYPE::APPLE) bridge->Reset();
  const bool isHe = co_await bridge->Login() && co_await IsOwner(*bridge, account);
  if (!isStaying) bridge->Logout();
  co_return isHe;
}

// ---- links ----

// From the first word on the account counts as his: the answer may get lost.
static RaisingTask<bool> Link(LoginBridge& bridge, std::string previousId) {
  const std::optional<std::string> before = VantorState::Current().Info().value().person;
  NotePerson(bridge);
  co_await NextFrame();
  const GetSocialIdParam social = SocialIdOf(bridge);
  const auto reply = co_await Backend::LinkSocialId({.accessToken = VantorHelper::AccessToken()},
                                                    {social.socialType, social.socialId, std::move(previousId)});
  if (reply.IsRefusal()) SetPerson(before);
  co_return bool(reply);
}

// For whoever has none while this device's is another's.
static RaisingTask<LoginInfo> MakeLinkedAccount(LoginBridge& bridge) {
  const auto account = co_await Backend::CreateId();
  if (!account || account->userId.empty() || account->password.empty()) co_return LoginInfo{};
  const GetSocialIdParam social = SocialIdOf(bridge);
  const auto reply =
      co_await Backend::LinkSocialId({account->userId, account->accessToken}, {social.socialType, social.socialId, ""});
  co_return reply ? LoginInfo{account->userId, account->password} : LoginInfo{};
}

// The account that a newcomer's sign-in leads to from now on. An empty one if the link does not stand.
static RaisingTask<LoginInfo> LinkNewcomer(LoginBridge& bridge) {
  if (IsAnothers(bridge)) co_return co_await MakeLinkedAccount(bridge);
  co_return co_await Link(bridge, "") ? VantorState::Current().Info().value() : LoginInfo{};
}

// ---- two accounts ----

RaisingTask<ResolveDuplicateLoginResult> ChooseAccount(LoginBridge& bridge, LoginInfo other, bool isPlayerWaiting) {
  using Result = ResolveDuplicateLoginResult;
  VantorState& state = VantorState::Current();
  const auto login = co_await Backend::Login({other.userId, other.password});
  // Without a token the server would be asked for this device's own game.
  if (!login || login->accessToken.empty() || !state.chooseGame) co_return Result::Error;
  const auto adopt = [&state, &bridge, other, login] {
    state.SetInfo({other.userId, other.password, PersonOf(bridge)});
    state.accessToken = login->accessToken;
    state.TakeBans(login->ban_infos);
    VantorState::SetLoggedInType(bridge.Type());
  };
  const Result result = co_await state.chooseGame({.other = {other.userId, login->accessToken},
                                                   .isAnothers = IsAnothers(bridge),
                                                   .isPlayerWaiting = isPlayerWaiting,
                                                   .adopt = adopt});
  if (result == Result::SelectServer) VantorHelper::OnAccountChanged()();
  if (result != Result::SelectClient) co_return result;
  if (!co_await Link(bridge, other.userId)) co_return Result::Error;
  VantorState::SetLoggedInType(bridge.Type());
  co_return result;
}

// ---- signing in ----

static RaisingTask<LoginResult> SignIn(LoginBridge& bridge) {
  if (VantorHelper::IsServiceUnavailable()) co_return LoginResult::ServiceUnavailable;
  if (VantorHelper::AccessToken().empty()) co_return LoginResult::TSNLoginFail;
  bridge.Reset();  // the game may have been ended while somebody else was signing in
  if (!co_await bridge.Login()) co_return LoginResult::NativeLoginFail;

  const auto linked = co_await Backend::GetSocialId(VantorHelper::AccessToken(), SocialIdOf(bridge));
  if (linked.error == ErrorCode::ServiceUnavailable) co_return LoginResult::ServiceUnavailable;
  const bool isNew = linked.IsRefusal() && linked->result == "not found";
  if (!linked && !isNew) co_return LoginResult::TSNLoginFail;
  const LoginInfo his = isNew ? co_await LinkNewcomer(bridge) : LoginInfo{linked->userId, linked->password};
  if (his.userId.empty() || his.password.empty()) co_return LoginResult::TSNLoginFail;
  if (his.userId == VantorHelper::UserId()) {
    NotePerson(bridge);
    VantorState::SetLoggedInType(bridge.Type());
    co_return LoginResult::Success;
  }
  switch (co_await ChooseAccount(bridge, his, true)) {
    case ResolveDuplicateLoginResult::Error: co_return LoginResult::TSNLoginFail;
    case ResolveDuplicateLoginResult::Closed: co_return LoginResult::NativeLoginFail;
    default: co_return LoginResult::SuccessWithResolveDuplicateLogin;
  }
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
