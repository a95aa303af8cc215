#pragma once

#include <functional>
#include <map>

#include "account/AccountRecords.h"
#include "account/JsonService.h"
#include "account/VantorHelper.h"

namespace vantor {

// What makes an account: the server knows it by these.
struct LoginInfo {
  std::string userId, password;
};
BOOST_DESCRIBE_STRUCT(LoginInfo, (), (userId, password))

// What VantorHelper knows in this run. Only the account's own flows write here.
struct VantorState {
  static VantorState& Current();

  // Decides between the games of two accounts, and calls `adopt` when the other one's comes. The cloud copy does so.
  Task<ResolveDuplicateLoginResult> (*chooseGame)(Asker other, bool isPlayerWaiting,
                                                  std::function<void()> adopt) = nullptr;

  // The account that is stored on this device. Throws when it is there and cannot be opened just now.
  const std::optional<LoginInfo>& Info();
  void SetInfo(LoginInfo account);
  void SetCurrentState(LoginState next);
  void TakeBans(const std::vector<BanInfo>& infos);
  static void SetLoggedInType(LoginBridge::TYPE type);
  // The next start finds an empty device.
  static void MarkAccountDeleted();

  std::string accessToken;
  std::vector<BanRestriction> banInfos;
  LoginState currentState = LoginState::TryConnect;
  bool isInitFinished = false, isInitFailedByServiceUnavailable = false, isRefused = false;
  std::string initFailReason;
  std::map<LoginBridge::TYPE, std::unique_ptr<LoginBridge>> bridges;

  Event<> onBeforeInit, onSessionExpired, onCompleteSocialLogout;
  Event<LoginResult, LoginBridge::TYPE> onCompleteInit, onCompleteSocialLogin;

 private:
  std::optional<LoginInfo> info_;
};

}  // namespace vantor
