#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Json.h"
#include "foundation/Guard.h"
#include "net/JsonValidator.h"

namespace platform {

// Lists and dictionaries of texts from JSON and back, for callers that cannot be failed.
class JsonExtensions {
 public:
  // The elements as they come; nothing for a text that holds no list.
  static std::optional<engine::Json::List> arrayListFromJson(std::string_view json) {
    return listFromJson<engine::Json>(json);
  }
  // Nothing too when one element is no T.
  template <class T>
  static std::optional<std::vector<T>> listFromJson(std::string_view json) try {
    if (!JsonValidator::Validate(json)) return std::nullopt;
    return engine::FromJsonText<std::vector<T>>(json);
  }
  FAILS_WITH(std::nullopt)

  // A map or a list of pairs of texts as an object.
  template <class Texts>
  static std::string toJson(const Texts& texts) {
    return engine::ToJsonText(texts);
  }
};

}  // namespace platform
using platform::JsonExtensions;
