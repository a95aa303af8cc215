#pragma once

#include <optional>
#include <string>
#include <string_view>

// Texts under a key of the caller's own: 16, 24 or 32 bytes, and a start vector of 16. Nothing for what does not fit.
class Cipher {
 public:
  static std::optional<std::string> Encrypt(std::string_view plainText, std::string_view key, std::string_view iv);
  static std::optional<std::string> Decrypt(std::string_view cipherText, std::string_view key, std::string_view iv);
};
