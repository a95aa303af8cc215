#pragma once

#include <algorithm>
#include <string>
#include <thread>
#include <vector>

#include "tests/engine/net/Listener.h"

inline std::string ReplyWith(const std::string& body) {
  return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}

// Answers each connection with the next of its replies and keeps what it was asked. An empty reply never comes.
class Server {
 public:
  explicit Server(std::vector<std::string> replies) : replies_(std::move(replies)) {
    url = "http://127.0.0.1:" + std::to_string(listener_.port) + "/";
    thread_ = std::thread([this] { Serve(); });
  }
  ~Server() {
    listener_.Stop();
    thread_.join();
  }

  std::string url;
  std::vector<std::string> asked;

 private:
  void Serve() {
    for (std::string& reply : replies_) {
      const int peer = listener_.Accept();
      if (peer < 0) return;
      char buffer[4096];
      const ssize_t size = recv(peer, buffer, sizeof buffer, 0);
      asked.emplace_back(buffer, static_cast<std::size_t>(std::max<ssize_t>(size, 0)));
      if (reply.empty()) {
        while (recv(peer, buffer, sizeof buffer, 0) > 0) continue;
      } else {  // it says so, or the next request may go to a connection that is about to close
        reply.insert(reply.find("\r\n"), "\r\nConnection: close");
      }
      send(peer, reply.data(), reply.size(), MSG_NOSIGNAL);
      close(peer);
    }
  }
  std::vector<std::string> replies_;
  Listener listener_;
  std::thread thread_;
};
