#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Coroutine.h"

namespace engine {

using HttpHeaders = std::vector<std::pair<std::string, std::string>>;
// The value behind a name, whatever the case of its letters, or an empty text.
std::string HeaderOf(const HttpHeaders& headers, std::string_view name);

struct HttpField {
  std::string name, value;
  std::string fileName;  // makes the field a file in a multipart form
  std::string type;      // of a file
};

struct HttpRequest {
  std::string method = "GET";
  std::string url;
  // Exactly these are sent, beside what the protocol itself needs.
  HttpHeaders headers = {};
  // A raw body, or a form with its fields in order.
  std::string body = {};
  std::vector<HttpField> form = {};
  bool multipart = false;
  float timeout = 0;  // real seconds; 0 for none
};

enum class HttpOutcome { Success, NoConnection, TimedOut, HttpError };

struct HttpReply {
  HttpOutcome outcome = HttpOutcome::NoConnection;
  int status = 0;
  HttpHeaders headers;
  std::string body;   // of error statuses too
  std::string error;  // why there is no answer

  bool IsSuccess() const { return outcome == HttpOutcome::Success; }
  std::string Header(std::string_view name) const { return HeaderOf(headers, name); }
};

// A request on its way. Dropping it ends the transfer, and nothing is answered any more.
class HttpCall {
 public:
  struct State;
  HttpCall() = default;

  bool IsDone() const;
  // How much of the reply's body has come, from 0 to 1; 0 while its length is unknown.
  float Progress() const;
  // How many bytes of it.
  std::int64_t Received() const;
  // Once it is done.
  const HttpReply& Reply() const;
  // `co_await call.Ended();`
  auto Ended(CancelToken token = {}) const {
    return Until([this] { return IsDone(); }, std::move(token));
  }

 private:
  friend class Http;
  explicit HttpCall(std::shared_ptr<State> state) : state_(std::move(state)) {}
  std::shared_ptr<State> state_;
};

// Requests to servers. Up to ten redirects are followed, certificates are always checked. The answer comes once, on the
// main thread, at the beginning of a later frame; an unusable address or header is answered there too, without network.
class Http {
 public:
  // Bytes of a reply. One that goes on longer is given up.
  static constexpr std::size_t largestReply = 32 << 20;
  // They stay open. A request that finds none free waits for one, and its time runs.
  static constexpr int connectionsToHost = 2;

  [[nodiscard]] static HttpCall Send(HttpRequest request, std::function<void(const HttpReply&)> onReply = nullptr);

  // Transfers move in frames. Before the program stops and has none, this lets them move until all have ended or the
  // time is up. Answers wait for the next frame all the same.
  static void GoOnFor(float seconds);
};

struct Address {
  std::string scheme, host;  // in small letters
  int port = 0;              // the scheme's own where none is named
  std::string path;          // "/" at least
};
// Nothing for what is none.
std::optional<Address> ReadAddress(const std::string& url);
// An empty text if it is no address.
std::string HostOf(const std::string& url);

// How this machine is connected, told without a request. It is looked up once a second.
enum class Reachability { None, Mobile, Local };
Reachability CurrentReachability();
// What tests make of it; nothing gives the truth back. Told that there is none, requests fail, also those under way.
void SetReachability(std::optional<Reachability> reachability);

}  // namespace engine
