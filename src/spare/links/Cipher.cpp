/*
 * Encrypts texts with AES and carries the result as Base64; decrypting goes the same way back.
 */
#include "spare/links/Cipher.h"

#include "engine/data/Codecs.h"
#include "foundation/Guard.h"

std::optional<std::string> Cipher::Encrypt(std::string_view plainText, std::string_view key, std::string_view iv) try {
  return engine::Base64(engine::AesEncipher(plainText, key, iv));
}
FAILS_WITH(std::nullopt)

std::optional<std::string> Cipher::Decrypt(std::string_view cipherText, std::string_view key, std::string_view iv) try {
  const auto bytes = engine::FromBase64(cipherText);
  // Text that cannot be read as Base64 ends here, before deciphering.
  return bytes ? engine::AesDecipher(*bytes, key, iv) : std::nullopt;
}
FAILS_WITH(std::nullopt)
