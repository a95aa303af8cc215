#pragma once

#include <optional>

#include "account/VantorHelper.h"

// The account for code that works with credentials itself. Whatever is refused, fails or is cancelled gives nothing or
// false.
class VantorBaseExtern {
 public:
  struct LoginInfo {
    std::string userId, password, accessToken;

    std::string ToString() const { return "userId:" + userId; }  // never more
  };

  // Empty texts before there is an account.
  static LoginInfo GetCurrentLoginInfo();
  static Task<bool> LinkSocialInfoToServerAsync(std::string socialType, std::string socialId, CancelToken token = {});
  // Logs in to the account that an outside one is linked with.
  static Task<std::optional<LoginInfo>> GetLinkedSocialInfoAsync(std::string socialType, std::string socialId,
                                                                 CancelToken token = {});
  // Without making it this device's.
  static Task<std::optional<LoginInfo>> LoginWithRequestedInfoAsync(std::string userId, std::string password,
                                                                    CancelToken token = {});
  static bool ReplaceCurrentUserInfoWithRequestedInfo(const LoginInfo& info);

  // ---- the outside account that the player is signed in with ----

  // Ends the link on the server too; signing out alone leaves it there.
  static Task<bool> DisconnectSocialLogin();
  // "id : 7", "name : Tom"; two lines for each.
  static Task<std::vector<std::string>> GetFriends();
};
