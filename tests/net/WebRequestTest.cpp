/*
 * Runs web requests against a small local Server and checks what the caller is told when they end.
 * Server takes its replies as a list and keeps what it was asked, so a test can also prove that
 * nothing was sent. Time moves only through world.Step and world.clock, so each wait below is
 * counted in frames or set outright. A request is followed either as a Task, through Finish, or
 * through a callback and its number.
 */
#include <gmock/gmock.h>

#include "foundation/Host.h"
#include "net/WebRequestHelper.h"
#include "tests/engine/net/Server.h"

using engine::Date;

namespace {

class WebRequestTest : public testing::Test {
 protected:
  template <class T>
  T Finish(Task<T> task) {
    // At most 300 frames of 0.1 s, which is 30 s of world time and well beyond the longest limit
    // used here, 9 s.
    for (int frame = 0; frame < 300 && !task.IsDone(); ++frame) world.Step(0.1);
    EXPECT_TRUE(task.IsDone());
    return task.await_resume();
  }
  static std::string Unavailable(const std::string& headers) {
    return "HTTP/1.1 503 No\r\nContent-Length: 0\r\n" + headers + "\r\n";
  }

  World world;
};

TEST_F(WebRequestTest, TellsHowARequestEnded) {
  const struct {
    std::string reply, text, data;
    bool isNetworkError, isHttpError;
    int code;
  } cases[] = {
      {"HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nwell", "", "well", false, false, 200},
      {"HTTP/1.1 404 No\r\nContent-Length: 4\r\n\r\nlost", "HTTP status 404", "lost", false, true, 404},
      {"", "timeout", "", true, false, 0},
  };
  for (const auto& expected : cases) {
    Server server({expected.reply});
    const auto [error, data] = Finish(WebRequestHelper::Post(server.url, "question", 3));
    EXPECT_EQ(error.text, expected.text);
    EXPECT_EQ(data, expected.data);
    EXPECT_EQ(error.isNetworkError, expected.isNetworkError);
    EXPECT_EQ(error.isHttpError, expected.isHttpError);
    EXPECT_EQ(error.responseCode, expected.code);
    EXPECT_THAT(server.asked.at(0), testing::HasSubstr("Content-Type: text/plain\r\n"));
  }
  EXPECT_TRUE(Finish(WebRequestHelper::Head("", 3)).error.isNetworkError);
}

TEST_F(WebRequestTest, TimeAwayIsNoSilence) {
  Server server({""});
  auto task = WebRequestHelper::Get(server.url, 1);
  // Ten seconds pass, far over the limit of one, but in frames of half a second that are not held
  // against the request. The frames of 0.1 s in Finish are, and they bring the timeout.
  for (int frame = 0; frame < 20; ++frame) world.Step(0.5);
  EXPECT_FALSE(task.IsDone());
  EXPECT_EQ(Finish(std::move(task)).error.text, "timeout");
}

TEST_F(WebRequestTest, AStoppedRequestSaysSo) {
  Server server({""});
  std::vector<std::string> ends;
  const auto note = [&](const WebRequestError& error, const std::string&) { ends.push_back(error.text); };
  const int first = WebRequestHelper::Get(server.url, 9, note), second = WebRequestHelper::Get(server.url, 9, note);
  EXPECT_NE(first, second);
  world.Step(0.1);
  WebRequestHelper::StopRequest(first);
  // A number that belongs to neither request must stop nothing.
  WebRequestHelper::StopRequest(first + second);
  world.Step(0.1);
  EXPECT_THAT(ends, testing::ElementsAre("canceled"));
  WebRequestHelper::CancelAllRequest();
  world.Step(0.1);
  EXPECT_THAT(ends, testing::ElementsAre("canceled", "canceled"));
}

TEST_F(WebRequestTest, AHostOutOfServiceIsLeftAloneForAsLongAsItAsks) {
  const Date now(2026, 8, 15, 12);
  // The wait is Retry-After less the server's Date, 12:00:40 - 12:00:00 = 40 s, or less our own
  // clock when there is no Date. A difference of zero, a bare number or no header gives 1200 s and
  // no known end.
  const struct {
    std::string headers;
    double seconds;
    bool hasEnd;
  } cases[] = {
      // By the server's clock, which is a day behind ours.
      {"date: Fri, 14 Aug 2026 12:00:00 GMT\r\nretry-after: Fri, 14 Aug 2026 12:00:40 GMT\r\n", 40, true},
      {"Retry-After: Sat, 15 Aug 2026 12:01:00 GMT\r\n", 60, true},
      {"Date: Sat, 15 Aug 2026 12:01:00 GMT\r\nRetry-After: Sat, 15 Aug 2026 12:01:00 GMT\r\n", 1200, false},
      {"Retry-After: 40\r\n", 1200, false},
      {"", 1200, false},
  };
  for (const auto& expected : cases) {
    world.clock.SetUtc(now.ticks);
    Server server({Unavailable(expected.headers), "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n"});
    EXPECT_TRUE(Finish(WebRequestHelper::Get(server.url, 9)).error.IsServiceUnavailable());
    const std::string otherPath = server.url + "elsewhere";
    EXPECT_TRUE(WebRequestHelper::IsServiceUnavailable(otherPath));
    EXPECT_FALSE(WebRequestHelper::IsServiceUnavailable("http://localhost/"));
    EXPECT_EQ(WebRequestHelper::GetServiceUnavailableUntilUtc().has_value(), expected.hasEnd);
    auto refused = WebRequestHelper::Get(otherPath, 9);
    // The refusal is there without a single frame, and the server has still been asked only once.
    ASSERT_TRUE(refused.IsDone());
    EXPECT_EQ(refused.await_resume().error.text, "service unavailable");
    EXPECT_EQ(server.asked.size(), 1u);

    // It answered a few frames after the present moment.
    world.clock.SetUtc(now.AddSeconds(expected.seconds - 1).ticks);
    EXPECT_TRUE(WebRequestHelper::IsServiceUnavailable());
    // For a wait of 40 s the host is still closed at 39 and open at 42; the extra second covers
    // the frames spent on the first answer.
    world.clock.SetUtc(now.AddSeconds(expected.seconds + 2).ticks);
    EXPECT_FALSE(WebRequestHelper::IsServiceUnavailable(otherPath));
    EXPECT_TRUE(Finish(WebRequestHelper::Get(otherPath, 9)).error.IsSuccess());
  }
}

}  // namespace
