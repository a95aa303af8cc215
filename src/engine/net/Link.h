#pragma once

#include <netinet/in.h>

#include <future>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Random.h"
#include "engine/net/Http.h"

namespace engine {

// A line to a server that speaks whenever it likes: texts and bytes, in order, both ways. It begins with requests that
// wait for their answer, and goes over to a WebSocket where the server offers one. Certificates are always checked.
//
// A line that breaks, or on which even the server's pings stay out, comes back by itself, after a second at first and
// never more than some five later on; at once when the network returns, changes its kind, or the program has slept.
class Link {
 public:
  struct Heard {
    enum class Kind { Opened, Text, Bytes, Lost } kind;
    std::string content = {};
  };

  // "https://chat.example.org/socket/". An attempt that takes more seconds than `patience` is given up.
  Link(const std::string& address, float patience);
  ~Link();
  Link(const Link&) = delete;

  // Lets traffic move, once a frame, and gives what has come since.
  std::vector<Heard> Listen();
  bool IsOpen() const;
  // These are for an open line. What is still on its way when it breaks is lost.
  void Say(std::string text);
  void SayBytes(std::string bytes);

 private:
  class Session;

  void Begin(double now);
  void Lose(double now, const std::string& why, std::vector<Heard>& heard);

  const std::optional<Address> address_;
  const float patience_;
  std::future<std::vector<sockaddr_storage>> lookUp_;
  std::unique_ptr<Session> session_;
  Reachability reachability_ = Reachability::None;
  Random random_;  // a row of its own: traffic must not change the game's
  // Real seconds.
  double next_ = 0, begun_ = 0, lastHeard_ = 0, lastStep_ = 0;
  int failures_ = 0;
};

}  // namespace engine
