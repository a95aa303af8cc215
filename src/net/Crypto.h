#pragma once

#include <string>
#include <string_view>

// The cipher of the game servers. Its key is the setting "TransportKey", 16 bytes that must equal those of the servers.
// It keeps the curious out, no more: the same text always looks the same. Everything may throw.
class Crypto {
 public:
  // A text that can be sent, and back.
  static std::string EncryptWithAES(std::string_view text);
  static std::string DecryptWithAES(std::string_view base64Encrypted);

  // At the start: writes an error if there is no usable key.
  static void CheckKey();
};
