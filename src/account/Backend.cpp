#include "account/Backend.h"

#include "account/VantorConfig.h"
#include "foundation/Assertion.h"
#include "net/ServiceAddress.h"

namespace vantor {

static std::string LoginAddress(std::string_view path) { return JoinAddress(VantorConfig::Current().loginUrl, path); }
static std::string SocialAddress(std::string_view path) { return JoinAddress(VantorConfig::Current().socialUrl, path); }

template <class Reply>
static Task<Result<Reply>> CallWithToken(std::string url, std::string body, std::string accessToken) {
  Assertion::Check(!accessToken.empty(), "VantorHelper::Backend accessToken is null or empty");
  if (accessToken.empty()) co_return Result<Reply>{ErrorCode::InvalidInput, "accessToken is null or empty"};
  co_return co_await TSBSBackend::CallRestApi<Reply>(std::move(url), std::move(body), std::move(accessToken));
}

Task<Result<bool>> Backend::CheckNetwork() { return TSBSBackend::CheckNetwork(VantorConfig::Current().loginUrl); }

Task<Result<CreateIdResponse>> Backend::CreateId() {
  return TSBSBackend::CallRestApi<CreateIdResponse>(LoginAddress("/auth/CreateId"), "");
}

Task<Result<LoginResponse>> Backend::Login(LoginParam account) {
  return TSBSBackend::CallRestApi<LoginResponse>(LoginAddress("/auth/Login"), engine::ToJsonText(account));
}

Task<Result<TSBSResponse>> Backend::DeleteId(std::string accessToken) {
  return CallWithToken<TSBSResponse>(LoginAddress("/DeleteId"), "", std::move(accessToken));
}

Task<Result<GetSocialIdResponse>> Backend::GetSocialId(std::string accessToken, GetSocialIdParam param) {
  return CallWithToken<GetSocialIdResponse>(SocialAddress("/GetSocialId"), engine::ToJsonText(param),
                                            std::move(accessToken));
}

Task<Result<TSBSResponse>> Backend::LinkSocialId(std::string accessToken, LinkSocialIdParam param) {
  return CallWithToken<TSBSResponse>(SocialAddress("/LinkSocialId"), engine::ToJsonText(param), std::move(accessToken));
}

Task<Result<TSBSResponse>> Backend::UnlinkSocialId(std::string accessToken, UnlinkSocialIdParam param) {
  return CallWithToken<TSBSResponse>(SocialAddress("/UnlinkSocialId"), engine::ToJsonText(param),
                                     std::move(accessToken));
}

}  // namespace vantor
