#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/data/Date.h"
#include "foundation/Host.h"
#include "net/WebRequestError.h"

// What a request gives: how it ended, and what came, of error statuses too. One that fails within the program counts as
// a network error.
template <class T>
struct WebAnswer {
  WebRequestError error;
  T data{};

  static WebAnswer Failure() { return {WebRequestError::Network("the request failed")}; }
};

// The requests of all services of the game. A time-out counts the seconds in which nothing came, and none while the
// program was away. A host that answered "service unavailable" is left alone for as long as it asked for: requests to
// it end at once and are never sent.
//   const auto [error, text] = co_await WebRequestHelper::Get(url, 15);
class WebRequestHelper {
 public:
  using Headers = engine::HttpHeaders;
  using ProgressCallback = std::function<void(float progress)>;
  template <class T>
  using Callback = std::function<void(const WebRequestError& error, const T& data)>;

  // Gives the reply's headers.
  static Task<WebAnswer<Headers>> Head(std::string url, float timeout);
  static Task<WebAnswer<std::string>> Get(std::string url, float timeout);
  // Texts and bytes alike. Whoever names headers names all of them, the type of the content included.
  static Task<WebAnswer<std::string>> Post(std::string url, std::string data, float timeout,
                                           Headers headers = {{"Content-Type", "text/plain"}});
  static Task<WebAnswer<std::string>> PostForGzip(std::string url, std::string text, float timeout,
                                                  Headers headers = {{"Content-Type", "text/plain"}});

  // The same for whoever may want to stop the request: they give its number.
  static int Head(std::string url, float timeout, Callback<Headers> callback);
  static int Get(std::string url, float timeout, Callback<std::string> callback, ProgressCallback onProgress = {});
  static int Post(std::string url, std::string data, float timeout, Callback<std::string> callback,
                  ProgressCallback onProgress = {});
  // They end with the error "canceled".
  static void StopRequest(int request);
  static void CancelAllRequest();

  // ---- hosts that are out of service ----

  static bool IsServiceUnavailable(const std::string& url);
  static bool IsServiceUnavailable();  // any of them
  // When the host is back by its own word; nothing if it gave none. Without an address the last of all hosts.
  static std::optional<engine::Date> GetServiceUnavailableUntilUtc(const std::string& url);
  static std::optional<engine::Date> GetServiceUnavailableUntilUtc();
};
