/*
 * Unwraps a binary table from a request's body and wraps one for the answer: Base64 around AES
 * around Base64, with the key taken from the game's settings.
 */
#include "tools/town/Tables.h"

#include <stdexcept>

#include "engine/data/Codecs.h"

namespace town {

static std::string Key(const Visit& visit) { return visit.settings.At("TransportKey").AsText(); }

std::vector<std::uint8_t> OpenTable(const Visit& visit) {
  const auto enciphered = engine::FromBase64(visit.request.body);
  // A step that fails passes an empty optional on, so one check at the end covers all three.
  const auto text = enciphered ? engine::AesDecipher(*enciphered, Key(visit), Key(visit)) : std::nullopt;
  const auto bytes = text ? engine::FromBase64(*text) : std::nullopt;
  if (!bytes) throw std::invalid_argument("the question was not enciphered with the game's key");
  return {bytes->begin(), bytes->end()};
}

std::string SealTable(const Visit& visit, const TableBuilder& table) {
  const std::string_view bytes(reinterpret_cast<const char*>(table.GetBufferPointer()), table.GetSize());
  return engine::Base64(engine::AesEncipher(engine::Base64(bytes), Key(visit), Key(visit)));
}

}  // namespace town
