#include "engine/net/Http.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "tests/engine/net/Server.h"

using namespace engine;

namespace {

TEST(Http, SendsWhatIsGivenAndAnswersOnce) {
  World world;
  std::vector<HttpReply> replies;
  const auto take = [&](const HttpReply& reply) { replies.push_back(reply); };
  const auto run = [&](std::size_t count) {
    for (int frame = 0; frame < 200 && replies.size() < count; ++frame) world.Step(0.1);
  };
  {
    Server server({"HTTP/1.1 404 No\r\nX-Why: gone\r\nContent-Length: 4\r\n\r\nlost", ""});
    const HttpCall posted =
        Http::Send({.method = "POST", .url = server.url, .headers = {{"X-Key", "7"}}, .body = "hi"}, take);
    EXPECT_TRUE(replies.empty());
    run(1);
    ASSERT_EQ(replies.size(), 1u);
    EXPECT_EQ(replies[0].outcome, HttpOutcome::HttpError);
    EXPECT_EQ(replies[0].status, 404);
    EXPECT_EQ(replies[0].body, "lost");
    EXPECT_EQ(replies[0].Header("x-why"), "gone");

    HttpCall dropped = Http::Send({.url = server.url}, take);
    for (int frame = 0; frame < 5; ++frame) world.Step(0.1);
    dropped = {};
    for (int frame = 0; frame < 5; ++frame) world.Step(0.1);
    EXPECT_EQ(replies.size(), 1u);
    const std::string& asked = server.asked.at(0);
    EXPECT_EQ(asked, "POST / HTTP/1.1\r\nHost: " + server.url.substr(7, server.url.size() - 8) +
                         "\r\nX-Key: 7\r\nContent-Length: 2\r\n\r\nhi");
  }
  const HttpCall empty = Http::Send({.url = ""}, take);
  const HttpCall unsafe = Http::Send({.url = "http://127.0.0.1", .headers = {{"A", "b\r\nC: d"}}}, take);
  EXPECT_EQ(replies.size(), 1u);
  world.Step(0.1);
  ASSERT_EQ(replies.size(), 3u);
  EXPECT_EQ(replies[1].outcome, HttpOutcome::NoConnection);
}

// What was asked for over a connection that breaks may have been done. Only a redirection sends it on.
TEST(Http, SendsABodyOnceOverAConnectionThatBreaks) {
  Listener listener;
  const std::vector<std::string> replies{"HTTP/1.1 307 On\r\nLocation: /\r\nContent-Length: 0\r\n\r\n",
                                         ReplyWith("yes"), ""};
  std::size_t asked = 0;
  std::thread server([&] {
    char buffer[4096];
    for (int peer = 0; (peer = listener.Accept()) >= 0; close(peer))
      while (recv(peer, buffer, sizeof buffer, 0) > 0) {
        const std::string reply = asked < replies.size() ? replies[asked] : ReplyWith("again");
        ++asked;
        if (reply.empty()) break;
        send(peer, reply.data(), reply.size(), MSG_NOSIGNAL);
      }
  });
  {
    World world;
    for (const HttpOutcome outcome : {HttpOutcome::Success, HttpOutcome::NoConnection}) {
      const HttpCall call =
          Http::Send({.method = "POST", .url = "http://127.0.0.1:" + std::to_string(listener.port), .body = "mine"});
      for (int frame = 0; frame < 200 && !call.IsDone(); ++frame) world.Step(0.1);
      EXPECT_EQ(call.Reply().outcome, outcome);
    }
  }
  listener.Stop();
  server.join();
  EXPECT_EQ(asked, replies.size());
}

TEST(Http, EndsAtItsTimeOut) {
  World world;
  Server server({""});
  const HttpCall call = Http::Send({.url = server.url, .timeout = 0.05f});
  for (int frame = 0; frame < 200 && !call.IsDone(); ++frame) world.Step(0.1);
  EXPECT_EQ(call.Reply().outcome, HttpOutcome::TimedOut);
}

TEST(Http, GivesUpOnWhatNeverEnds) {
  World world;
  const std::string endless(Http::largestReply + 1, 'x');
  Server talker({"HTTP/1.1 200 OK\r\n\r\n" + endless});
  Server ring(std::vector<std::string>(20, "HTTP/1.1 302 On\r\nLocation: /\r\nContent-Length: 0\r\n\r\n"));
  for (const std::string& url : {talker.url, ring.url}) {
    const HttpCall call = Http::Send({.url = url});
    for (int frame = 0; frame < 500 && !call.IsDone(); ++frame) world.Step(0.1);
    ASSERT_TRUE(call.IsDone());
    EXPECT_EQ(call.Reply().outcome, HttpOutcome::NoConnection);
    EXPECT_NE(call.Reply().error, "");
  }
  EXPECT_EQ(ring.asked.size(), 11u);
}

TEST(Http, KnowsTheHostOfAnAddress) {
  EXPECT_EQ(HostOf("https://user:word@Time.Example.org:8080/a?b=c://d"), "time.example.org");
  EXPECT_EQ(HostOf("a word"), "");
  EXPECT_EQ(HostOf(""), "");
}

}  // namespace
