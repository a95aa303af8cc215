#pragma once

#include <boost/describe/enum.hpp>
#include <exception>
#include <string>
#include <string_view>
#include <utility>

#include "account/Rows.h"
#include "engine/data/Json.h"
#include "engine/net/Http.h"
#include "foundation/Host.h"
#include "foundation/TSNLogger.h"
#include "net/JsonValidator.h"
#include "net/WebRequestHelper.h"

namespace vantor {

// How a request ended.
enum class ErrorCode : int {
  None,
  ServerError,  // the service refused; its record is there all the same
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

// What came of a request: the record; a refusal, with the reason and the record as the service gave them; or silence,
// after which nobody knows whether it was done.
//   if (reply) Show(reply->name); else if (reply.IsRefusal()) Tell(reply.reason);
template <class T>
struct Reply {
  ErrorCode error = ErrorCode::None;
  std::string reason;  // why it is no yes
  T record{};

  explicit operator bool() const { return error == ErrorCode::None; }
  bool IsRefusal() const { return error == ErrorCode::ServerError; }
  bool IsSilence() const { return !*this && !IsRefusal(); }
  const T* operator->() const { return &record; }

  static Reply Failure() { return {ErrorCode::InternalError, "the request failed"}; }
};

// In whose name a request is made, where that is not the session's account.
struct Asker {
  std::string userId = {}, accessToken = {};
};

// A server of the studio that is asked with JSON and answers with a record that begins with `result` and `reason`. Here
// is what all of them have in common: address and time-out, the account's headers, hosts that are out of service, and
// the end of a session, which comes only when a reply that failed refuses the session's own token. Questions and
// answers hold names, passwords and tokens, so no word of theirs reaches the log. An answer that comes when somebody
// else has signed in is silence for whoever asked, or he would go on in that player's name.
//   const JsonService teams{"corlet", "corletUrl"};
//   const Reply<TeamInfo> reply = co_await teams.Ask<TeamInfo>("/getTeam", question);
struct JsonService {
  enum class Yes { Success, AnythingButFailure };

  std::string_view section;                       // of tsbs.configuration.json
  std::string_view address = "url";               // the setting in it
  Yes yes = Yes::Success;                         // which `result` means it
  engine::HttpHeaders (*ownHeaders)() = nullptr;  // in place of the account's

  template <class T>
  Task<Reply<T>> Ask(std::string_view path, const Asker& asker = {}) const {
    return Read<T>(Send(path, "", asker), yes);
  }
  template <class T, engine::Described Question>
  Task<Reply<T>> Ask(std::string_view path, const Question& question, const Asker& asker = {}) const {
    return Read<T>(Send(path, engine::ToJsonText(question), asker), yes);
  }
  // The question as the text of a form, which travels compressed.
  template <class T>
  Task<Reply<T>> AskWithForm(std::string_view path, std::string form, const Asker& asker = {}) const {
    return Read<T>(SendForm(path, std::move(form), asker), yes);
  }

  // Empty in a game that is played offline.
  std::string Address(std::string_view path = {}) const;
  // Seconds in which nothing comes.
  float TimeOut() const;

 private:
  struct Answer {
    ErrorCode error = ErrorCode::None;
    std::string reason;
    std::string text = {}, token = {};  // the right by which it was asked for

    static Answer Failure() { return {ErrorCode::InternalError, "the request failed"}; }
  };

  Task<Answer> Send(std::string_view path, std::string question, const Asker& asker) const;
  Task<Answer> SendForm(std::string_view path, std::string form, const Asker& asker) const;
  static Task<Answer> Await(Task<WebAnswer<std::string>> sent, std::string url, std::string token, std::string player);
  // Whether the answer refuses the session's token. The session is over then.
  static bool EndsSession(const Answer& answer);

  template <class T>
  static Task<Reply<T>> Read(Task<Answer> asked, Yes yes) {
    constexpr std::size_t longest = 16'000;  // that holds up no frame
    const Answer answer = co_await asked;
    if (answer.error != ErrorCode::None) co_return Reply<T>{answer.error, answer.reason};
    Reply<T> reply = answer.text.size() <= longest
                         ? ReadRecord<T>(answer.text)
                         : co_await Beside([text = answer.text] { return ReadRecord<T>(text); });
    const std::string& result = reply.record.result;
    if (!reply || (yes == Yes::Success ? result == "success" : result != "failure")) co_return reply;
    if (EndsSession(answer)) co_return Reply<T>{ErrorCode::SessionExpired, "session expired"};
    reply.error = ErrorCode::ServerError;
    reply.reason = reply.record.reason;
    co_return reply;
  }
  template <class T>
  static Reply<T> ReadRecord(const std::string& text) try {
    if (!JsonValidator::Validate(text)) return {ErrorCode::DeserializeFailed, "json is invalid"};
    return {.record = engine::FromJsonText<T>(text)};
  } catch (const std::exception& error) {
    TSNLogger::LogError("JsonService::DeserializeFailed/error:" + engine::KindAndPlaceOf(error));
    return {ErrorCode::DeserializeFailed, engine::KindAndPlaceOf(error)};
  }
};

}  // namespace vantor
using vantor::JsonService;
using vantor::Reply;
