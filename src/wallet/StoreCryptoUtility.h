#pragma once

#include <optional>
#include <string>

// Keeps what was bought from the eyes of others: only this device reads it again.
class StoreCryptoUtility {
 public:
  // The text itself as long as the device has no id.
  static std::string Encrypt(const std::string& plainText);
  // Nothing for what another device enciphered, and as long as this one has no id.
  static std::optional<std::string> Decrypt(const std::string& combinedBase64Text);
};
