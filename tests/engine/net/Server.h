#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <string>
#include <thread>
#include <vector>

inline std::string ReplyWith(const std::string& body) {
  return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}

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
