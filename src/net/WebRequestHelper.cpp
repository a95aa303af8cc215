/*
 * Sends HTTP requests and watches each one frame by frame until it is done, silent for too long or
 * stopped. Both the awaited calls and those with callbacks run through the numbered Send; Answered
 * or Report then takes the headers or the body from its result. A table in the current world links
 * the numbers to stop flags, through which StopRequest and CancelAllRequest reach a running loop.
 * Closed hosts are looked up before sending and updated after each finished call.
 */
#include "net/WebRequestHelper.h"

#include <algorithm>
#include <map>

#include "foundation/Guard.h"
#include "net/ClosedHosts.h"
#include "net/Compressor.h"

using engine::HttpRequest;

namespace {

// A longer frame is a pause or a hitch, not a server's silence.
constexpr float longestFrame = 0.5f;

// Which requests are on their way, by number, and whether somebody stopped them.
struct Requests {
  int last = 1;
  std::map<int, bool> isStopped;
};
Requests& Current() { return World::Current().Own<Requests>(); }

struct Ended {
  WebRequestError error;
  engine::HttpReply reply;
};

// Raises what ends the program's world, so that nobody hears of requests that were under way then.
RaisingTask<Ended> Send(HttpRequest request, float timeout, int number, WebRequestHelper::ProgressCallback onProgress) {
  // This exit comes before the number enters the table, so stopping such a request finds nothing
  // and does nothing.
  if (WebRequestHelper::IsServiceUnavailable(request.url)) co_return Ended{WebRequestError::ServiceUnavailable(), {}};
  Event<float> progressed;
  if (onProgress) progressed.Add(std::move(onProgress));
  // Copied because the request is moved away below, while Record still needs the address.
  const std::string url = request.url;
  const engine::HttpCall call = engine::Http::Send(std::move(request));
  // Creates the entry as false. References into a std::map survive when other entries come and go,
  // so this one holds across the frames in which other requests start or end.
  bool& isStopped = Current().isStopped[number];
  std::int64_t received = 0;
  // The limit is on silence, not on the whole duration: with a timeout of 10, a download may take
  // 60 seconds as long as new bytes keep arriving before the silence exceeds 10.
  for (float silence = 0; !call.IsDone() && !isStopped && silence <= timeout;) {
    co_await NextFrame();
    const float frame = World::Current().clock.UnscaledDelta();
    // A frame of half a second or more adds nothing at all, so returning from a long pause cannot
    // use up the timeout.
    if (frame < longestFrame) silence += frame;
    if (call.IsDone() || call.Received() == received) continue;
    received = call.Received();
    silence = 0;
    progressed(call.Progress());
  }
  // Time-out is assumed, a finished call replaces it, and a stop replaces both. A reply that
  // arrived in the same frame as the stop is therefore dropped, though its host has been recorded
  // by then.
  Ended ended{WebRequestError::TimeOut(), {}};
  if (call.IsDone()) {
    ended = {WebRequestError::Of(call.Reply()), call.Reply()};
    ClosedHosts::Current().Record(url, ended.error);
  }
  if (isStopped) ended = {WebRequestError::Canceled(), {}};
  // Must follow the last use of `isStopped`, which refers to this very entry.
  Current().isStopped.erase(number);
  co_return ended;
}

RaisingTask<Ended> Send(HttpRequest request, float timeout) {
  // The number is not given out, but it puts the request in the table, so CancelAllRequest reaches
  // awaited requests as well.
  return Send(std::move(request), timeout, ++Current().last, {});
}

HttpRequest PostRequest(std::string url, std::string data, WebRequestHelper::Headers headers) {
  return {.method = "POST", .url = std::move(url), .headers = std::move(headers), .body = std::move(data)};
}

// `part` points to the member of the reply that the caller wants, so one template serves both
// headers and body.
template <class T>
Task<WebAnswer<T>> Answered(RaisingTask<Ended> sent, T engine::HttpReply::* part) {
  Ended ended = co_await sent;
  co_return WebAnswer<T>{std::move(ended.error), std::move(ended.reply.*part)};
}

template <class T>
Task<> Report(RaisingTask<Ended> sent, T engine::HttpReply::* part, WebRequestHelper::Callback<T> callback) {
  const Ended ended = co_await sent;
  if (callback) callback(ended.error, ended.reply.*part);
}

template <class T>
int Start(HttpRequest request, float timeout, T engine::HttpReply::* part, WebRequestHelper::Callback<T> callback,
          WebRequestHelper::ProgressCallback onProgress) {
  // Taken before sending, as the number is all that the caller holds of the request once Forget
  // lets it run on alone.
  const int number = ++Current().last;
  Report(Send(std::move(request), timeout, number, std::move(onProgress)), part, std::move(callback)).Forget();
  return number;
}

}  // namespace

Task<WebAnswer<WebRequestHelper::Headers>> WebRequestHelper::Head(std::string url, float timeout) {
  return Answered(Send({.method = "HEAD", .url = std::move(url)}, timeout), &engine::HttpReply::headers);
}
Task<WebAnswer<std::string>> WebRequestHelper::Get(std::string url, float timeout) {
  return Answered(Send({.url = std::move(url)}, timeout), &engine::HttpReply::body);
}
Task<WebAnswer<std::string>> WebRequestHelper::Post(std::string url, std::string data, float timeout, Headers headers) {
  return Answered(Send(PostRequest(std::move(url), std::move(data), std::move(headers)), timeout),
                  &engine::HttpReply::body);
}
Task<WebAnswer<std::string>> WebRequestHelper::PostForGzip(std::string url, std::string text, float timeout,
                                                           Headers headers) {
  // An empty text stays empty instead of becoming a compressed nothing.
  if (!text.empty()) text = Compressor::CompressFromString(text);
  return Post(std::move(url), std::move(text), timeout, std::move(headers));
}

int WebRequestHelper::Head(std::string url, float timeout, Callback<Headers> callback) {
  return Start({.method = "HEAD", .url = std::move(url)}, timeout, &engine::HttpReply::headers, std::move(callback),
               {});
}
int WebRequestHelper::Get(std::string url, float timeout, Callback<std::string> callback, ProgressCallback onProgress) {
  return Start({.url = std::move(url)}, timeout, &engine::HttpReply::body, std::move(callback), std::move(onProgress));
}
int WebRequestHelper::Post(std::string url, std::string data, float timeout, Callback<std::string> callback,
                           ProgressCallback onProgress) {
  return Start(PostRequest(std::move(url), std::move(data), {{"Content-Type", "text/plain"}}), timeout,
               &engine::HttpReply::body, std::move(callback), std::move(onProgress));
}

void WebRequestHelper::StopRequest(int request) {
  auto& running = Current().isStopped;
  // Only sets the flag; the request's own loop sees it after its next frame, reports "canceled"
  // and removes the entry. Numbers that are finished or unknown are ignored.
  if (const auto found = running.find(request); found != running.end()) found->second = true;
}
void WebRequestHelper::CancelAllRequest() {
  for (auto& [number, isStopped] : Current().isStopped) isStopped = true;
}

// ---- hosts that are out of service ----

bool WebRequestHelper::IsServiceUnavailable(const std::string& url) {
  return ClosedHosts::Current().Find(url).has_value();
}
bool WebRequestHelper::IsServiceUnavailable() { return !ClosedHosts::Current().All().empty(); }

std::optional<engine::Date> WebRequestHelper::GetServiceUnavailableUntilUtc(const std::string& url) {
  const auto closing = ClosedHosts::Current().Find(url);
  if (!closing || !closing->hasRetryAfter) return std::nullopt;
  return closing->untilUtc;
}
std::optional<engine::Date> WebRequestHelper::GetServiceUnavailableUntilUtc() {
  // An empty optional compares less than any date, so the first date found replaces it: 12:00 and
  // 12:30 give 12:30.
  std::optional<engine::Date> last;
  for (const auto& [host, closing] : ClosedHosts::Current().All())
    if (closing.hasRetryAfter) last = std::max(last, std::optional(closing.untilUtc));
  return last;
}
