#pragma once

#include <string>
#include <string_view>

#include "engine/data/Codecs.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "foundation/Guard.h"
#include "foundation/RecordAside.h"

namespace platform {

// Keeps whole records among the preferences as one opaque text. The reader names the type; the text never does, so that
// nobody can have others made by changing it.
class PlayerPrefsSerializer {
 public:
  template <class T>
  static void Save(const std::string& prefKey, const T& record) try {
    engine::Preferences::SetText(prefKey, Encode(record));
  }
  FAILS_WITH()
  // A text that holds no such record is set aside.
  template <class T>
  static T Load(const std::string& prefKey) {
    if (!engine::Preferences::Has(prefKey)) return {};
    try {
      return Read<T>(engine::Preferences::GetText(prefKey));
    } catch (...) {
      LogCaught(std::source_location::current());
      SetRecordAside(prefKey);
      return {};
    }
  }

  template <class T>
  static std::string Encode(const T& record) {
    return engine::Base64(engine::ToJsonText(record));
  }
  // A record as it is made for a text that holds no such record.
  template <class T>
  static T Decode(std::string_view serialized) try {
    return Read<T>(serialized);
  }
  FAILS_WITH({})

 private:
  template <class T>
  static T Read(std::string_view serialized) {
    return engine::FromJsonText<T>(engine::FromBase64(serialized).value());
  }
};

}  // namespace platform
using platform::PlayerPrefsSerializer;
