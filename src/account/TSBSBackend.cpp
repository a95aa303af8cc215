/*
 * Sends the requests to the account server and sorts the ways they can fail into an ErrorCode.
 * Post yields the raw text of the answer, which CallRestApi in the header reads into a record; if
 * Post fails, the reading is skipped and the error handed on. KindAndPlaceOf serves that reading
 * when it throws.
 */
#include "account/TSBSBackend.h"

#include <fmt/format.h>

#include "account/BackendRequestHeader.h"
#include "account/VantorConfig.h"
#include "account/VantorHelper.h"
#include "engine/data/EnumName.h"
#include "foundation/TSNLogger.h"
#include "net/WebRequestHelper.h"

namespace vantor {

static void Log(const std::string& message) { TSNLogger::Log("VantorHelper::" + message); }

static Result<std::string> Failed(ErrorCode error, std::string message) {
  TSNLogger::LogWarning("VantorHelper::CallRestApi::" + engine::NameOf(error) + "/error:" + message);
  return {error, std::move(message)};
}

Task<Result<std::string>> TSBSBackend::Post(std::string apiUrl, std::string body, std::string accessToken) {
  Log("CallRestApi::Called/url:" + apiUrl);
  const float timeout = static_cast<float>(VantorConfig::Current().timeOutSec);
  auto [error, answer] =
      co_await WebRequestHelper::Post(apiUrl, std::move(body), timeout, BackendRequestHeader(accessToken).Headers());
  Log("CallRestApi::Respond/url:" + apiUrl);
  // Tested before the general error text, so that an outage keeps its own code; signing in treats
  // it differently from other failures.
  if (error.IsServiceUnavailable()) co_return Failed(ErrorCode::ServiceUnavailable, "service unavailable");
  if (!error.text.empty()) co_return Failed(ErrorCode::NetworkError, error.text);
  if (answer.empty()) co_return Failed(ErrorCode::NetworkError, "result is empty");
  // Searched in the raw text before any parsing, so the words count wherever they stand in the
  // answer.
  if (answer.find(SessionExpired) != answer.npos) {
    VantorHelper::SetSessionExpire();
    co_return Failed(ErrorCode::SessionExpired, "session expired");
  }
  co_return Result<std::string>{.data = std::move(answer)};
}

Task<Result<bool>> TSBSBackend::CheckNetwork(std::string url) {
  if (url.empty()) co_return Result<bool>{ErrorCode::InvalidInput, "login url is empty"};
  const float timeout = static_cast<float>(VantorConfig::Current().timeOutSec);
  const auto answer = co_await WebRequestHelper::Head(std::move(url), timeout);
  if (answer.error.IsServiceUnavailable()) co_return Result<bool>{ErrorCode::ServiceUnavailable, "service unavailable"};
  // A server that does not answer is no error here but data of false; callers have to look at
  // both.
  co_return Result<bool>{.data = answer.error.IsSuccess()};
}

std::string TSBSBackend::KindAndPlaceOf(const std::exception& error) {
  std::string found = "the answer cannot be read";
  if (const auto* syntax = dynamic_cast<const engine::JsonSyntaxError*>(&error))
    found = fmt::format("json is broken in line {}", syntax->line);
  if (const auto* mapping = dynamic_cast<const engine::JsonMappingError*>(&error))
    found = "json does not fit at " + mapping->place;
  TSNLogger::LogError("VantorHelper::CallRestApi::DeserializeFailed/error:" + found);
  return found;
}

}  // namespace vantor
