#pragma once

#include <concepts>
#include <optional>
#include <string>

#include "engine/data/Json.h"
#include "foundation/Host.h"

// Settings of the modules that come with the game: truths, whole numbers, floats and texts by key. What the file lacks
// takes the default of whoever asks first. Changes stay in memory.
class Configuration {
 public:
  static constexpr const char* FileName = "dozavozar.configuration";

  template <class T>
  static constexpr bool isValue =
      std::same_as<T, bool> || std::same_as<T, int> || std::same_as<T, float> || std::same_as<T, std::string>;

  // Converts between the kinds; throws for a text that is no such value and for a number out of range.
  template <class T>
    requires isValue<T>
  static T Get(const std::string& key, T defaultValue) {
    if (!Settings()) Open();
    return Find<T>(key, std::move(defaultValue));
  }
  template <class T>
    requires isValue<T>
  static RaisingTask<T> GetAsync(std::string key, T defaultValue) {
    const double start = World::Current().clock.Real();
    if (!Settings()) co_await LoadOrCreateAsync();
    LogLoadTime(start);
    co_return Find<T>(key, std::move(defaultValue));
  }
  template <class T>
    requires isValue<T>
  static bool Set(const std::string& key, T value) {
    if (!Settings()) Open();
    (*Settings())[key] = engine::Json(value);
    return true;
  }

  // Forgets what was set and remembered. A file that is damaged throws and changes nothing.
  static void LoadOrCreate();
  static RaisingTask<> LoadOrCreateAsync();

 private:
  template <class T>
  static T Find(const std::string& key, T defaultValue) {
    const engine::Json* setting = FindExactly(key);
    if (!setting) Set(key, defaultValue);
    if (!setting || !HasConversion(key, *setting, std::same_as<T, std::string>)) return defaultValue;
    T value{};
    engine::FromJson(*setting, value);
    return value;
  }

  static void Open();
  static const engine::Json* FindExactly(const std::string& key);
  static bool HasConversion(const std::string& key, const engine::Json& setting, bool toText);
  static void Take(const std::string& text);
  static void LogLoadTime(double start);

  // Nothing until they are first needed.
  static std::optional<engine::Json>& Settings();
};
