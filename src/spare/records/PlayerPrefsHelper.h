#pragma once

#include <string>

#include "foundation/PlayerPrefs.h"

namespace utility {

// The handles of PlayerPrefs.h in one call each, for services that name their keys on the way.
class PlayerPrefsHelper {
 public:
  static void SetBool(const std::string& key, bool value) { SetInt(key, value); }
  // Only a 1 is true.
  static bool GetBool(const std::string& key, bool defaultValue = false) {
    return IntPlayerPrefs(key).Get(defaultValue) == 1;
  }
  static void SetInt(const std::string& key, int value) { IntPlayerPrefs(key).Set(value); }
  static int GetInt(const std::string& key) { return IntPlayerPrefs(key).Get(); }
  static void SetString(const std::string& key, const std::string& value) { StringPlayerPrefs(key).Set(value); }
  static std::string GetString(const std::string& key, const std::string& defaultValue = {}) {
    return StringPlayerPrefs(key).Get(defaultValue);
  }
  static void SetDate(const std::string& key, engine::Date value) { DateTimePlayerPrefs(key).Set(value); }
  // The first day of all when there is none.
  static engine::Date GetDate(const std::string& key) { return DateTimePlayerPrefs(key).Get(); }

  template <class T>
  static void SaveJson(const std::string& key, const T& data) {
    JsonPlayerPrefs<T>(key).Set(data);
  }
  // A record as it is made when there is none that can be read.
  template <class T>
  static T LoadJson(const std::string& key) {
    return JsonPlayerPrefs<T>(key).Get();
  }
};

}  // namespace utility
using utility::PlayerPrefsHelper;
