#pragma once

#include "account/AccountRecords.h"
#include "account/SocialRecords.h"
#include "account/TSBSBackend.h"

namespace vantor {

// All that the account server can be asked for. A request that needs an access token is not sent without one.
class Backend {
 public:
  // Whether the server is there.
  static Task<Result<bool>> CheckNetwork();

  static Task<Result<CreateIdResponse>> CreateId();
  static Task<Result<LoginResponse>> Login(LoginParam account);
  static Task<Result<TSBSResponse>> DeleteId(std::string accessToken);

  // The account that is linked with an outside one. Without such a link the result is "not found".
  static Task<Result<GetSocialIdResponse>> GetSocialId(std::string accessToken, GetSocialIdParam param);
  static Task<Result<TSBSResponse>> LinkSocialId(std::string accessToken, LinkSocialIdParam param);
  static Task<Result<TSBSResponse>> UnlinkSocialId(std::string accessToken, UnlinkSocialIdParam param);
};

}  // namespace vantor
