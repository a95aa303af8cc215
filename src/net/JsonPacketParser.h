#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Json.h"

// One thing that is said over an engine::Link: usually an event with its record.
struct SocketPacket {
  enum class Type : int { Connect, Disconnect, Event, Ack, ConnectError, BinaryEvent, BinaryAck };

  Type type = Type::Event;
  std::string space = "/";  // who it is for, where several share a line
  int id = -1;              // by which it is acknowledged; below 0 it is not
  std::string name;         // of an event
  engine::Json::List arguments = {};
  // Bytes travel behind the text. In their place stands {"_placeholder":true,"num":0}.
  std::vector<std::string> attachments = {};

  static SocketPacket Event(std::string name, engine::Json argument) {
    return {.name = std::move(name), .arguments = {std::move(argument)}};
  }
};

// Puts packets into words and finds them there again. One for each line, since a packet with bytes comes in pieces.
class JsonPacketParser {
 public:
  // Gives a packet once it is whole. What cannot be read is logged and dropped, and so are bytes that nobody announced.
  std::optional<SocketPacket> Read(std::string_view text);
  std::optional<SocketPacket> ReadBytes(std::string bytes);

  // Its attachments follow as they are.
  static std::string Write(const SocketPacket& packet);

 private:
  std::optional<SocketPacket> waiting_;
  std::size_t announced_ = 0;
};
