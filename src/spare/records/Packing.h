#pragma once

#include <stdexcept>
#include <string>

#include "engine/data/Codecs.h"
#include "engine/data/Json.h"

// Texts and records as short plain text. Reading throws for what is damaged.
namespace security {

class Compresser {
 public:
  static std::string Zip(std::string_view text) { return engine::Base64(engine::Deflate(text)); }
  static std::string Unzip(std::string_view packed) {
    const auto bytes = engine::FromBase64(packed);
    const auto text = bytes ? engine::Inflate(*bytes) : std::nullopt;
    if (!text) throw std::invalid_argument("this is no packed text");
    return *text;
  }
};

// The reader says which record it expects; the text cannot name another.
class Serializer {
 public:
  template <engine::Described T>
  static std::string Serialize(const T& target) {
    return engine::Base64(engine::ToJsonText(target));
  }
  template <engine::Described T>
  static T Deserialize(std::string_view text) {
    return engine::FromJsonText<T>(engine::FromBase64(text).value());
  }
};

}  // namespace security
