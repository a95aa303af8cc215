#pragma once

#include <functional>
#include <map>

#include "account/AccountRecords.h"
#include "account/JsonService.h"
#include "account/VantorHelper.h"

namespace vantor {

struct LoginInfo {
  std::string userId, password;  // what makes an account: the server knows it by these
  // Whose it is: the outside account that somebody has signed in with, or empty as long as nobody has. Accounts of
  // older versions do not tell.
  std::optional<std::string> person = {};
};
BOOST_DESCRIBE_STRUCT(LoginInfo, (), (userId, password, person))

// This device's account meets the one that belongs to an outside account.
struct AccountMeeting {
  Asker other;
  // This device's own belongs to somebody else, and stays with him whatever the player chooses.
  bool isAnothers = false;
  bool isPlayerWaiting = false;
  std::function<void()> adopt = {};
};

// What VantorHelper knows in this run. Only the account's own flows write here.
struct VantorState {
  static VantorState& Current();

  // Decides between the games of two accounts, and calls `adopt` when this device goes over to the other one. The cloud
  // copy does so.
  Task<ResolveDuplicateLoginResult> (*chooseGame)(AccountMeeting meeting) = nullptr;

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

  Event<> onBeforeInit, onSessionExpired, onCompleteSocialLogout, onAccountChanged;
  Event<LoginResult, LoginBridge::TYPE> onCompleteInit, onCompleteSocialLogin;

 private:
  std::optional<LoginInfo> info_;
};

}  // namespace vantor
