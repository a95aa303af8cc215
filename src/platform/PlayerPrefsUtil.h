#pragma once

#include <string>

#include "engine/data/Date.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "foundation/Guard.h"
#include "foundation/PlayerPrefs.h"

namespace platform {

// Dates, flags and records among the preferences.
class PlayerPrefsUtil {
 public:
  static void SetDateTime(const std::string& key, engine::Date date);
  // The first day of all when there is none; that is logged as an error.
  static engine::Date GetDateTime(const std::string& key);
  static engine::Date GetDateTime(const std::string& key, engine::Date defaultValue);

  static void SetBool(const std::string& key, bool value);
  static bool GetBool(const std::string& key, bool defaultValue = false);

  template <class T>
  static void SetObject(const std::string& key, const T& object) try {
    CheckKey(key, "SetObject");
    engine::Preferences::SetText(key, engine::ToJsonText(object));
  }
  FAILS_WITH()

  // A record as it is made when nothing is stored or the text cannot be read, which is then set aside.
  template <class T>
  static T GetObject(const std::string& key) {
    return JsonPlayerPrefs<T>(key).Get();
  }
  template <class T>
  static T GetObject(const std::string& key, const T& defaultValue) {
    return engine::Preferences::Has(key) ? GetObject<T>(key) : defaultValue;
  }

 private:
  // An empty key is a mistake worth a line; the operation goes on.
  static void CheckKey(const std::string& key, const char* operation);
};

}  // namespace platform
using platform::PlayerPrefsUtil;
