#include "account/Backend.h"

#include "foundation/Assertion.h"

namespace vantor {

static constexpr JsonService login{"vantor", "loginUrl"}, social{"vantor", "socialUrl"};

template <class T, class... Question>
static Task<Reply<T>> AskWithToken(JsonService service, std::string path, std::string accessToken,
                                   Question... question) {
  Assertion::Check(!accessToken.empty(), "VantorHelper::Backend accessToken is null or empty");
  if (accessToken.empty()) co_return Reply<T>{ErrorCode::InvalidInput, "accessToken is null or empty"};
  co_return co_await service.Ask<T>(path, question..., Asker{.accessToken = accessToken});
}

bool Backend::HasServer() { return !login.Address().empty(); }
Task<WebRequestError> Backend::CheckNetwork() {
  co_return (co_await WebRequestHelper::Head(login.Address(), login.TimeOut())).error;
}

Task<Reply<CreateIdResponse>> Backend::CreateId() { return login.Ask<CreateIdResponse>("/auth/CreateId"); }

Task<Reply<LoginResponse>> Backend::Login(LoginParam account) {
  return login.Ask<LoginResponse>("/auth/Login", account);
}

Task<Reply<TSBSResponse>> Backend::DeleteId(std::string accessToken) {
  return AskWithToken<TSBSResponse>(login, "/DeleteId", std::move(accessToken));
}

Task<Reply<GetSocialIdResponse>> Backend::GetSocialId(std::string accessToken, GetSocialIdParam param) {
  return AskWithToken<GetSocialIdResponse>(social, "/GetSocialId", std::move(accessToken), std::move(param));
}

Task<Reply<TSBSResponse>> Backend::LinkSocialId(std::string accessToken, LinkSocialIdParam param) {
  return AskWithToken<TSBSResponse>(social, "/LinkSocialId", std::move(accessToken), std::move(param));
}

Task<Reply<TSBSResponse>> Backend::UnlinkSocialId(std::string accessToken, UnlinkSocialIdParam param) {
  return AskWithToken<TSBSResponse>(social, "/UnlinkSocialId", std::move(accessToken), std::move(param));
}

}  // namespace vantor
