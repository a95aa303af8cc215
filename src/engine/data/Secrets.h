#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Keeps what is stored from the eyes of others. The key is random, made at the first use, and lies in a file that only
// its owner can read.
class Secrets {
 public:
  // A text that can be stored anywhere.
  static std::string Encipher(std::string_view secret);
  // Nothing for what this installation did not encipher, or what was changed since.
  static std::optional<std::string> Decipher(std::string_view stored);
};

}  // namespace engine
