/*
 * Turns each question for the account server into a call on one of two JSON services, one for
 * logins and one for social links. Creating a guest and logging in ask directly. Deleting an
 * account and everything about social links go through AskAs, which needs a token.
 */
#include "account/Backend.h"

#include "foundation/Assertion.h"

namespace vantor {

static constexpr JsonService login{"vantor", "loginUrl"}, social{"vantor", "socialUrl"};

// Takes its parameters by value, because a coroutine can outlive the caller's own variables.
template <class T, class... Question>
static Task<Reply<T>> AskAs(Asker asker, JsonService service, std::string path, Question... question) {
  Assertion::Check(!asker.accessToken.empty(), "VantorHelper::Backend accessToken is null or empty");
  // Needed beside the check: an empty token passed on would make JsonService fall back to the
  // session's token, and the request would go out by a right the caller never named.
  if (asker.accessToken.empty()) co_return Reply<T>{ErrorCode::InvalidInput, "accessToken is null or empty"};
  co_return co_await service.Ask<T>(path, question..., asker);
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
  return AskAs<TSBSResponse>({.accessToken = std::move(accessToken)}, login, "/DeleteId");
}

Task<Reply<GetSocialIdResponse>> Backend::GetSocialId(std::string accessToken, GetSocialIdParam param) {
  return AskAs<GetSocialIdResponse>({.accessToken = std::move(accessToken)}, social, "/GetSocialId", std::move(param));
}

Task<Reply<TSBSResponse>> Backend::LinkSocialId(Asker account, LinkSocialIdParam param) {
  return AskAs<TSBSResponse>(std::move(account), social, "/LinkSocialId", std::move(param));
}

Task<Reply<TSBSResponse>> Backend::UnlinkSocialId(std::string accessToken, UnlinkSocialIdParam param) {
  return AskAs<TSBSResponse>({.accessToken = std::move(accessToken)}, social, "/UnlinkSocialId", std::move(param));
}

}  // namespace vantor
