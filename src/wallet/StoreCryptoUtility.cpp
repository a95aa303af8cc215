/*
 * Enciphers a text with AES and gives it as Base64, and reads it back. The key is the SHA-256 of
 * the device's id, asked anew at each call, so a text must be read under the same id as it was
 * written.
 */
#include "wallet/StoreCryptoUtility.h"

#include "engine/data/Codecs.h"
#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"
#include "platform/Profile.h"

static constexpr std::size_t vectorSize = 16;

static std::optional<std::string> GetDeviceSpecificKey() {
  const std::string id = Profile::VID();
  return id.empty() ? std::nullopt : std::optional(engine::Sha256(id));
}

// The start vector, which is new each time, and the enciphered bytes.
std::string StoreCryptoUtility::Encrypt(const std::string& plainText) try {
  const auto key = GetDeviceSpecificKey();
  if (!key) {
    TSNLogger::LogWarning("StoreCryptoUtility.Encrypt: key가 유효하지 않아 평문 그대로 반환합니다");
    return plainText;
  }
  const std::string vector = engine::SecureBytes(vectorSize);
  // The vector goes in front as it is: Decrypt needs it first.
  return engine::Base64(vector + engine::AesEncipher(plainText, *key, vector));
}
FAILS_WITH(plainText)

std::optional<std::string> StoreCryptoUtility::Decrypt(const std::string& combinedBase64Text) try {
  const auto key = GetDeviceSpecificKey();
  const auto bytes = engine::FromBase64(combinedBase64Text);
  // Fewer than 16 bytes hold no whole vector.
  if (!key || !bytes || bytes->size() < vectorSize) return std::nullopt;
  return engine::AesDecipher(bytes->substr(vectorSize), *key, bytes->substr(0, vectorSize));
}
FAILS_WITH(std::nullopt)
