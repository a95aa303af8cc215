#include "engine/net/Http.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "engine/core/World.h"

using namespace engine;

namespace {

// Answers each connection with the next of its replies and keeps what it was asked. An empty reply never comes.
class Server {
 public:
  explicit Server(std::vector<std::string> replies) : replies_(std::move(replies)) {
    socket_ = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    bind(socket_, reinterpret_cast<sockaddr*>(&address), sizeof address);
    socklen_t size = sizeof address;
    getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
    url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
    listen(socket_, 8);
    thread_ = std::thread([this] { Serve(); });
  }
  ~Server() {
    shutdown(socket_, SHUT_RDWR);
    close(socket_);
    thread_.join();
  }

  std::string url;
  std::vector<std::string> asked;

 private:
  void Serve() {
    for (const std::string& reply : replies_) {
      const int peer = accept(socket_, nullptr, nullptr);
      if (peer < 0) return;
      char buffer[4096];
      const ssize_t size = recv(peer, buffer, sizeof buffer, 0);
      asked.emplace_back(buffer, static_cast<std::size_t>(std::max<ssize_t>(size, 0)));
      if (reply.empty())
        while (recv(peer, buffer, sizeof buffer, 0) > 0) continue;
      send(peer, reply.data(), reply.size(), MSG_NOSIGNAL);
      close(peer);
    }
  }
  std::vector<std::string> replies_;
  int socket_;
  std::thread thread_;
};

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

TEST(Http, EndsAtItsTimeOut) {
  World world;
  Server server({""});
  const HttpCall call = Http::Send({.url = server.url, .timeout = 0.05f});
  for (int frame = 0; frame < 200 && !call.IsDone(); ++frame) world.Step(0.1);
  EXPECT_EQ(call.Reply().outcome, HttpOutcome::TimedOut);
}

}  // namespace
