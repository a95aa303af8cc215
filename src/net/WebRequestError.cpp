/*
 * Sorts an engine reply into success, HTTP error or network error.
 */
#include "net/WebRequestError.h"

#include <fmt/format.h>

WebRequestError WebRequestError::Of(const engine::HttpReply& reply) {
  using engine::HttpOutcome;
  WebRequestError error{.responseCode = reply.status};
  error.isHttpError = reply.outcome == HttpOutcome::HttpError;
  // Whatever is neither success nor HTTP error lands here, so the two flags never stand together.
  error.isNetworkError = !reply.IsSuccess() && !error.isHttpError;
  if (error.isNetworkError) error.text = reply.error;
  if (!error.isHttpError) return error;
  error.text = fmt::format("HTTP status {}", reply.status);
  error.responseHeaders = reply.headers;
  return error;
}
