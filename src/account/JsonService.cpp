/*
 * Sends questions to a configured service and sorts out how they ended. Address and time-out are
 * read from the settings for each request. Send and SendForm note the token and the player at the
 * time of asking, and Await compares them with whoever is signed in when the answer comes. Text
 * that passes goes on to Read, which parses it and judges its result.
 */
#include "account/JsonService.h"

#include "account/BackendRequestHeader.h"
#include "account/VantorHelper.h"
#include "engine/data/EnumName.h"
#include "net/ConfigManager.h"
#include "net/ServiceAddress.h"

namespace vantor {

static engine::Json Setting(std::string_view section, std::string_view name) {
  const auto settings = ConfigManager::GetConfig<engine::Json>(std::string(section));
  const engine::Json* found = settings ? settings->Find(name) : nullptr;
  // A missing section and a missing name both give null, which callers replace with their
  // defaults.
  return found ? *found : engine::Json();
}

std::string JsonService::Address(std::string_view path) const {
  const engine::Json root = Setting(section, address);
  return JoinAddress(root.IsNull() ? "" : root.AsText(), path);
}

// The first setting found wins: seconds as they are, then milliseconds, where 2500 gives 2.5, and
// 15 seconds without either.
float JsonService::TimeOut() const {
  if (const auto seconds = Setting(section, "timeOutSec"); !seconds.IsNull())
    return static_cast<float>(seconds.AsNumber());
  if (const auto milliseconds = Setting(section, "fetchTimeoutInMilliseconds"); !milliseconds.IsNull())
    return static_cast<float>(milliseconds.AsNumber() / 1000);
  return 15;
}

// ---- requests ----

static BackendRequestHeader HeadersOf(const Asker& asker) {
  BackendRequestHeader headers(asker.accessToken);
  if (!asker.userId.empty()) headers.SetHeader(BackendRequestHeader::USER_ID, asker.userId);
  return headers;
}
// In whose name the game asks, unless somebody is named.
static std::string PlayerOf(const Asker& asker) {
  return asker.userId.empty() ? VantorHelper::UserId().value_or("") : "";
}
// Follows the same fallback as BackendRequestHeader, so that EndsSession judges the token that was
// really sent.
static const std::string& TokenOf(const Asker& asker) {
  return asker.accessToken.empty() ? VantorHelper::AccessToken() : asker.accessToken;
}

Task<JsonService::Answer> JsonService::Send(std::string_view path, std::string question, const Asker& asker) const {
  const std::string url = Address(path);
  const auto headers = ownHeaders ? ownHeaders() : HeadersOf(asker).Headers();
  // With headers of its own a service passes no token, so its refusals cannot end the account's
  // session.
  return Await(WebRequestHelper::Post(url, std::move(question), TimeOut(), headers), url,
               ownHeaders ? "" : TokenOf(asker), ownHeaders ? "" : PlayerOf(asker));
}

Task<JsonService::Answer> JsonService::SendForm(std::string_view path, std::string form, const Asker& asker) const {
  const std::string url = Address(path);
  BackendRequestHeader headers = HeadersOf(asker);
  // Replaces the JSON type that the headers start with.
  headers.SetHeader(BackendRequestHeader::CONTENT_TYPE, "application/x-www-form-urlencoded");
  headers.SetHeader(BackendRequestHeader::CONTENT_ENCODING, "gzip");
  return Await(WebRequestHelper::PostForGzip(url, std::move(form), TimeOut(), headers.Headers()), url, TokenOf(asker),
               PlayerOf(asker));
}

Task<JsonService::Answer> JsonService::Await(Task<WebAnswer<std::string>> sent, std::string url, std::string token,
                                             std::string player) {
  TSNLogger::Log("JsonService::Ask/url:" + url);
  auto [error, text] = co_await sent;
  Answer answer{.text = std::move(text), .token = std::move(token)};
  // The order matters. A change of player is tested first, before EndsSession can touch the
  // session, and a refused token comes before the general network error, which would otherwise
  // hide it. An empty answer without an error counts as a network error too.
  if (!VantorHelper::IsMine(player))
    answer.error = ErrorCode::InternalError, answer.reason = "somebody else plays now";
  else if (error.IsServiceUnavailable())
    answer.error = ErrorCode::ServiceUnavailable, answer.reason = "service unavailable";
  else if (!error.text.empty() && EndsSession(answer))
    answer.error = ErrorCode::SessionExpired, answer.reason = "session expired";
  else if (!error.text.empty() || answer.text.empty())
    answer.error = ErrorCode::NetworkError, answer.reason = error.text.empty() ? "result is empty" : error.text;
  if (answer.error != ErrorCode::None)
    TSNLogger::LogWarning("JsonService::" + engine::NameOf(answer.error) + "/url:" + url + "/error:" + answer.reason);
  co_return answer;
}

bool JsonService::EndsSession(const Answer& answer) {
  const bool isRefused = answer.text.find("Invalid authentication credentials") != answer.text.npos;
  // Only the session's present token counts: if the question went out with one token and the
  // session has since got another, the refusal is out of date and the session stays.
  if (!isRefused || answer.token.empty() || answer.token != VantorHelper::AccessToken()) return false;
  VantorHelper::SetSessionExpire();
  return true;
}

}  // namespace vantor
