#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

// Takes connections on a free port of this machine.
class Listener {
 public:
  Listener() {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    bind(socket_, reinterpret_cast<sockaddr*>(&address), sizeof address);
    socklen_t size = sizeof address;
    getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
    port = ntohs(address.sin_port);
    listen(socket_, 8);
  }
  ~Listener() { close(socket_); }
  Listener(const Listener&) = delete;

  // Waits for the next one; less than 0 once nobody can come any more.
  int Accept() const { return accept(socket_, nullptr, nullptr); }
  void Stop() const { shutdown(socket_, SHUT_RDWR); }

  int port;

 private:
  int socket_ = socket(AF_INET, SOCK_STREAM, 0);
};
