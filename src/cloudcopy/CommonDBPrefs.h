#pragma once

#include "cloudcopy/CommonDBData.h"
#include "foundation/Host.h"

// The player's own small values, which other services of the studio read. What the server does not know yet stays
// noted as such, also over a restart, and goes out with the next save.
class CommonDBPrefs {
 public:
  // Before the first login. From then on they follow the player's game: whose copy stays, his values stay.
  static void Start();

  // Of an int, a float or a std::string, each with its own names. Reading what is missing adds it.
  template <class T>
  static T Get(const std::string& key, const T& fallback = {}) {
    const auto [value, isNew] = (Data().*mapOf<T>).try_emplace(key, fallback);
    if (isNew) (Known().*mapOf<T>).emplace(key, fallback);
    return value->second;
  }
  // Lasts, and is told, with the next save.
  template <class T>
  static void Set(const std::string& key, const T& value) {
    (Data().*mapOf<T>)[key] = value;
  }
  static void Save();

  // The server's values replace those that it knew, or ours replace all of them.
  static Task<> Download();
  static Task<> Upload();

 private:
  template <class T>
  static constexpr std::map<std::string, T> CommonDBData::* mapOf = nullptr;

  static CommonDBData& Data();
  static CommonDBData& Known();  // as the server has them
  static Task<> Tell();
};

template <>
inline constexpr std::map<std::string, int> CommonDBData::* CommonDBPrefs::mapOf<int> = &CommonDBData::intData;
template <>
inline constexpr std::map<std::string, float> CommonDBData::* CommonDBPrefs::mapOf<float> = &CommonDBData::floatData;
template <>
inline constexpr std::map<std::string, std::string> CommonDBData::* CommonDBPrefs::mapOf<std::string> =
    &CommonDBData::stringData;
