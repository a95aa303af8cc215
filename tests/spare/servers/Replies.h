#pragma once

#include "net/GameServer.h"
#include "tests/engine/net/Server.h"

inline std::string ReplyWith(const std::string& body) {
  return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}
// A table, enciphered as the game servers do it.
inline std::string ReplyWith(const flatbuffers::FlatBufferBuilder& finished) {
  return ReplyWith(GameServer::Seal(finished));
}
inline std::string ReplyWith(flatbuffers::FlatBufferBuilder& builder, auto table) {
  builder.Finish(table);
  return ReplyWith(builder);
}
