#pragma once

#include <string>
#include <string_view>

#include "engine/net/Http.h"

// How a request of WebRequestHelper ended. A success has no flag and no text.
struct WebRequestError {
  bool isNetworkError = false;  // there is no whole answer: no connection, a time-out, a cancelled request
  bool isHttpError = false;     // the server answered with an error status, or is known to be out of service
  std::string text;
  int responseCode = 0;                 // 0 without an answer
  engine::HttpHeaders responseHeaders;  // of error statuses

  static WebRequestError Of(const engine::HttpReply& reply);
  static WebRequestError Network(std::string text) { return {.isNetworkError = true, .text = std::move(text)}; }
  static WebRequestError TimeOut() { return Network("timeout"); }
  static WebRequestError Canceled() { return Network("canceled"); }
  static WebRequestError ServiceUnavailable() {
    return {.isHttpError = true, .text = "service unavailable", .responseCode = 503};
  }

  bool IsSuccess() const { return !isNetworkError && !isHttpError; }
  bool IsServiceUnavailable() const { return responseCode == 503; }
  // Whatever the case of its name; an empty text without one.
  std::string ResponseHeader(std::string_view name) const { return engine::HeaderOf(responseHeaders, name); }
};
