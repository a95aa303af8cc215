#pragma once

#include <optional>
#include <string>

#include "engine/data/Date.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "foundation/Guard.h"
#include "foundation/RecordAside.h"

// Handles that bind a key of the preferences to its kind of value. They read the preferences each time.
namespace utility {

class IntPlayerPrefs {
 public:
  explicit IntPlayerPrefs(std::string key) : key_(std::move(key)) {}
  int Get(int defaultValue = 0) const { return engine::Preferences::GetInt(key_, defaultValue); }
  void Set(int value) const { engine::Preferences::SetInt(key_, value); }

 private:
  std::string key_;
};

class FloatPlayerPrefs {
 public:
  explicit FloatPlayerPrefs(std::string key) : key_(std::move(key)) {}
  float Get(float defaultValue = 0) const { return engine::Preferences::GetFloat(key_, defaultValue); }
  void Set(float value) const { engine::Preferences::SetFloat(key_, value); }

 private:
  std::string key_;
};

class StringPlayerPrefs {
 public:
  explicit StringPlayerPrefs(std::string key) : key_(std::move(key)) {}
  std::string Get(std::string_view defaultValue = {}) const { return engine::Preferences::GetText(key_, defaultValue); }
  void Set(std::string_view value) const { engine::Preferences::SetText(key_, value); }
  const std::string& Key() const { return key_; }

 private:
  std::string key_;
};

// To the second.
class DateTimePlayerPrefs {
 public:
  explicit DateTimePlayerPrefs(std::string key, engine::Date defaultValue = {})
      : text_(std::move(key)), default_(defaultValue) {}
  engine::Date Get() const { return engine::Date::ParseAny(text_.Get()).value_or(default_); }
  void Set(engine::Date date) const { text_.Set(date.Text("MM/dd/yyyy HH:mm:ss")); }
  // In the device's zone.
  void SetNow() const { Set(engine::Date::Now()); }

 private:
  StringPlayerPrefs text_;
  engine::Date default_;
};

// A record as JSON. It is read once; what others write under the key later is not seen.
template <class T>
class JsonPlayerPrefs {
 public:
  explicit JsonPlayerPrefs(std::string key) : text_(std::move(key)) {}

  // The default also for a text that cannot be read, which is set aside.
  T Get(const T& defaultValue = {}) {
    if (cache_) return *cache_;
    const std::string text = text_.Get();
    if (text.empty()) return defaultValue;
    try {
      return cache_.emplace(engine::FromJsonText<T>(text));
    } catch (...) {
      LogCaught(std::source_location::current());
      SetRecordAside(text_.Key());
      return defaultValue;
    }
  }

  void Set(const T& value) {
    text_.Set(engine::ToJsonText(value));
    cache_ = value;
  }

 private:
  StringPlayerPrefs text_;
  std::optional<T> cache_;
};

}  // namespace utility
using utility::DateTimePlayerPrefs;
using utility::FloatPlayerPrefs;
using utility::IntPlayerPrefs;
using utility::JsonPlayerPrefs;
using utility::StringPlayerPrefs;
