#pragma once

#include "account/AccountRecords.h"
#include "account/JsonService.h"
#include "account/SocialRecords.h"

namespace vantor {

// All that the account server can be asked for. A request that needs an access token is not sent without one.
class Backend {
 public:
  // False in a game that is played offline.
  static bool HasServer();
  // Whether it answers.
  static Task<WebRequestError> CheckNetwork();

  static Task<Reply<CreateIdResponse>> CreateId();
  static Task<Reply<LoginResponse>> Login(LoginParam account);
  static Task<Reply<TSBSResponse>> DeleteId(std::string accessToken);

  // The account that is linked with an outside one. Without such a link the result is "not found".
  static Task<Reply<GetSocialIdResponse>> GetSocialId(std::string accessToken, GetSocialIdParam param);
  static Task<Reply<TSBSResponse>> LinkSocialId(Asker account, LinkSocialIdParam param);
  static Task<Reply<TSBSResponse>> UnlinkSocialId(std::string accessToken, UnlinkSocialIdParam param);
};

}  // namespace vantor
