/*
 * Works with the credentials of an account directly: reads them, links or looks up an outside
 * account, logs in and takes a login over. Logging in only hands back a LoginInfo; the current
 * account changes when ReplaceCurrentUserInfoWithRequestedInfo gets it, so a caller can decide
 * between the two steps. The calls that take a token look at it before the request and again after
 * the reply.
 */
#include "spare/links/VantorBaseExtern.h"

#include "account/Backend.h"
#include "account/SocialLink.h"
#include "account/VantorState.h"
#include "engine/services/Services.h"

using vantor::Backend;
using vantor::VantorState;
using LoginInfo = VantorBaseExtern::LoginInfo;

LoginInfo VantorBaseExtern::GetCurrentLoginInfo() {
  const auto& info = VantorState::Current().Info();
  return info ? LoginInfo{info->userId, info->password, VantorHelper::AccessToken()} : LoginInfo{};
}

static bool CanAsk(const CancelToken& token) { return !token.IsFired() && VantorHelper::IsReady(); }

Task<bool> VantorBaseExtern::LinkSocialInfoToServerAsync(std::string socialType, std::string socialId,
                                                         CancelToken token) {
  if (socialId.empty() || !CanAsk(token)) co_return false;
  const auto reply =
      co_await Backend::LinkSocialId({.accessToken = VantorHelper::AccessToken()}, {socialType, socialId, ""});
  // A token that fires during the request makes the answer false, but a link the server has made
  // by then is not undone.
  co_return reply && !token.IsFired();
}

Task<std::optional<LoginInfo>> VantorBaseExtern::GetLinkedSocialInfoAsync(std::string socialType, std::string socialId,
                                                                          CancelToken token) {
  if (socialId.empty() || !CanAsk(token)) co_return std::nullopt;
  const auto linked = co_await Backend::GetSocialId(VantorHelper::AccessToken(), {socialType, socialId});
  if (!linked) co_return std::nullopt;
  // The lookup gives a user id and password, and an ordinary login turns them into an access
  // token.
  co_return co_await LoginWithRequestedInfoAsync(linked->userId, linked->password, token);
}

Task<std::optional<LoginInfo>> VantorBaseExtern::LoginWithRequestedInfoAsync(std::string userId, std::string password,
                                                                             CancelToken token) {
  if (userId.empty() || password.empty() || !CanAsk(token)) co_return std::nullopt;
  const auto reply = co_await Backend::Login({userId, password});
  if (!reply || token.IsFired()) co_return std::nullopt;
  co_return LoginInfo{userId, password, reply->accessToken};
}

bool VantorBaseExtern::ReplaceCurrentUserInfoWithRequestedInfo(const LoginInfo& info) {
  // All three texts are needed, so the empty LoginInfo of a device without an account is refused
  // here.
  if (info.userId.empty() || info.password.empty() || info.accessToken.empty()) return false;
  VantorState& state = VantorState::Current();
  state.SetInfo({info.userId, info.password});
  state.accessToken = info.accessToken;
  // Comes last, so that whoever hears of the login finds the new user and token already in place.
  state.onCompleteSocialLogin(LoginResult::Success, VantorHelper::LoggedInType());
  return true;
}

Task<bool> VantorBaseExtern::DisconnectSocialLogin() {
  const LoginBridge* bridge = VantorHelper::GetLoginBridge(VantorHelper::LoggedInType());
  if (!bridge || !VantorHelper::IsReady()) co_return false;
  // The server goes first: when it refuses, the player stays signed in to the outside account and
  // nothing has changed here.
  if (!co_await Backend::UnlinkSocialId(VantorHelper::AccessToken(), vantor::SocialIdOf(*bridge))) co_return false;
  co_await VantorHelper::SocialLogout();
  co_return true;
}

Task<std::vector<std::string>> VantorBaseExtern::GetFriends() {
  const engine::Services& services = engine::Services::Current();
  const LoginBridge::TYPE type = VantorHelper::LoggedInType();
  // Only Facebook and Google are asked for friends; another type of login gives an empty list.
  engine::SocialSignIn* service = type == LoginBridge::TYPE::FACEBOOK ? services.facebook.get()
                                  : type == LoginBridge::TYPE::GOOGLE ? services.google.get()
                                                                      : nullptr;
  std::vector<std::string> friends;
  if (!service) co_return friends;
  const Signal<std::vector<engine::SocialUser>> answer;
  service->AskFriends([answer](const auto& users) { answer.Give(users); });
  co_await answer.Given();
  for (const engine::SocialUser& user : answer.Value()) {
    friends.push_back("id : " + user.id);
    friends.push_back("name : " + user.name);
  }
  co_return friends;
}
