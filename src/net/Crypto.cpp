/*
 * Enciphers a text with AES and wraps it in Base64, and takes the same steps backwards to read
 * one. Nothing is kept here between calls: each asks Configuration for the key.
 */
#include "net/Crypto.h"

#include <stdexcept>

#include "config/Configuration.h"
#include "engine/data/Codecs.h"
#include "foundation/TSNLogger.h"

static constexpr std::size_t keySize = 16;

// It is the start vector as well.
static std::string Key() { return Configuration::Get<std::string>("TransportKey", {}); }

std::string Crypto::EncryptWithAES(std::string_view text) {
  const std::string key = Key();
  return engine::Base64(engine::AesEncipher(text, key, key));
}

std::string Crypto::DecryptWithAES(std::string_view base64Encrypted) {
  const std::string key = Key();
  // White space is skipped, so Base64 that was broken into lines still reads.
  const auto enciphered = engine::FromBase64(base64Encrypted, engine::Base64Reading::SkipWhiteSpace);
  if (!enciphered) throw std::runtime_error("an enciphered text is no Base64");
  const auto text = engine::AesDecipher(*enciphered, key, key);
  if (!text) throw std::runtime_error("a text was not enciphered with this key, or is damaged");
  return *text;
}

void Crypto::CheckKey() {
  // This only logs. The start goes on, whatever the length.
  if (Key().size() != keySize) TSNLogger::LogError("The setting TransportKey must be 16 bytes long");
}
