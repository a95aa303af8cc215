/*
 * Turns a finished table into the text that travels, and back. Base64 is applied twice, here to
 * the raw bytes and again within Crypto, so Seal and Unseal must change together.
 */
#include "net/GameServer.h"

#include "engine/data/Codecs.h"
#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"
#include "net/Crypto.h"

// The builder must be finished before its buffer is read.
std::string GameServer::Seal(const flatbuffers::FlatBufferBuilder& table) {
  const auto* bytes = reinterpret_cast<const char*>(table.GetBufferPointer());
  return Crypto::EncryptWithAES(engine::Base64({bytes, table.GetSize()}));
}

std::vector<std::uint8_t> GameServer::Unseal(const std::string& text) try {
  // A bad inner Base64 makes value() throw, which ends as an empty vector.
  const std::string bytes = engine::FromBase64(Crypto::DecryptWithAES(text)).value();
  return {bytes.begin(), bytes.end()};
}
FAILS_WITH({})

void GameServer::WarnOfBrokenTable() { TSNLogger::LogWarning("A game server answered with a broken table"); }
