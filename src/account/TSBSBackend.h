#pragma once

#include <boost/describe/enum.hpp>
#include <exception>
#include <string>
#include <string_view>
#include <utility>

#include "engine/data/Json.h"
#include "foundation/Host.h"
#include "net/JsonValidator.h"

namespace vantor {

// How a request to the account server ended.
enum class ErrorCode : int {
  None,
  ServerError,  // the server refused; its answer is there all the same
  NetworkError,
  InvalidInput,  // nothing was sent
  DeserializeFailed,
  NotReadyToRequest,
  InternalError,
  SessionExpired,
  ServiceUnavailable
};
BOOST_DESCRIBE_ENUM(ErrorCode, None, ServerError, NetworkError, InvalidInput, DeserializeFailed, NotReadyToRequest,
                    InternalError, SessionExpired, ServiceUnavailable)

// The end of a request, and what came of it.
template <class T>
struct Result {
  ErrorCode error = ErrorCode::None;
  std::string message;
  T data{};

  bool HasError() const { return error != ErrorCode::None; }
  static Result Failure() { return {ErrorCode::InternalError, "the request failed"}; }
};

// JSON requests to the account server, in the name of the player's account. The answers hold passwords and tokens, so
// no word of theirs reaches the log.
class TSBSBackend {
 public:
  // An answer that holds these words ends the session.
  static constexpr std::string_view SessionExpired = "Invalid authentication credentials";

  // A reply is a record that begins as TSBSResponse does. Without an access token of its own, the request takes that of
  // the session.
  template <class Reply>
  static Task<Result<Reply>> CallRestApi(std::string apiUrl, std::string body, std::string accessToken = {}) {
    const Result<std::string> answer = co_await Post(std::move(apiUrl), std::move(body), std::move(accessToken));
    if (answer.HasError()) co_return Result<Reply>{answer.error, answer.message};
    co_return Read<Reply>(answer.data);
  }
  // Whether the server at that address answers.
  static Task<Result<bool>> CheckNetwork(std::string url);

 private:
  static Task<Result<std::string>> Post(std::string apiUrl, std::string body, std::string accessToken);

  template <class Reply>
  static Result<Reply> Read(const std::string& answer) try {
    if (!JsonValidator::Validate(answer)) return {ErrorCode::DeserializeFailed, "json is invalid"};
    auto reply = engine::FromJsonText<Reply>(answer);
    const bool isAccepted = reply.result == "success";
    return {isAccepted ? ErrorCode::None : ErrorCode::ServerError, isAccepted ? "" : reply.reason, std::move(reply)};
  } catch (const std::exception& error) {
    return {ErrorCode::DeserializeFailed, KindAndPlaceOf(error)};
  }
  // Readers quote what they stumble over, and that may be a password.
  static std::string KindAndPlaceOf(const std::exception& error);
};

}  // namespace vantor
