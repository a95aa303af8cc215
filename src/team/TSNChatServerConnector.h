#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>

#include "engine/net/Link.h"
#include "foundation/Host.h"
#include "net/JsonPacketParser.h"

// The player's line to the server of the talk: who he is is said on each new connection, and what is said while there
// is none waits for a moment, in its order. The server believes whoever names a user id; that is how its wire is made.
class TSNChatServerConnector {
 public:
  using LivesLong = void;

  // Hears each event with its record.
  explicit TSNChatServerConnector(std::function<void(const std::string& event, const engine::Json& record)> hear);

  // In whose name the line is held from now on; nobody's ends it. Without an address nothing is tried.
  void SpeakFor(const std::string& userId);
  // Once a frame.
  void Listen();

  // A server is there and knows who speaks.
  bool Connected() const { return isKnown_; }
  Event<> OnConnected, OnDisconnected;

  // Whether it could be said in time. Each record tells one event.
  template <class Record>
  Task<bool> Say(std::string event, const Record& record) {
    return SayInTurn(Write(std::move(event), engine::ToJson(record)));
  }
  // Before everything that waits, on a new connection.
  template <class Record>
  void SayFirst(std::string event, const Record& record) {
    if (link_) link_->Say(Write(std::move(event), engine::ToJson(record)));
  }

  // Seconds.
  static float Patience();

 private:
  static std::string Write(std::string event, engine::Json record);
  Task<bool> SayInTurn(std::string text);
  void Hear(const SocketPacket& packet);
  void Lose();

  std::function<void(const std::string&, const engine::Json&)> hear_;
  std::string userId_;
  std::unique_ptr<engine::Link> link_;
  JsonPacketParser parser_;
  bool isKnown_ = false;
  std::deque<int> waiting_;  // whose turn it is
  int lastWaiting_ = 0;
};
