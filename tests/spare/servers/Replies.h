#pragma once

#include "net/GameServer.h"
#include "tests/engine/net/Server.h"

// A table, enciphered as the game servers do it.
inline std::string ReplyWith(const flatbuffers::FlatBufferBuilder& finished) {
  return ReplyWith(GameServer::Seal(finished));
}
inline std::string ReplyWith(flatbuffers::FlatBufferBuilder& builder, auto table) {
  builder.Finish(table);
  return ReplyWith(builder);
}
