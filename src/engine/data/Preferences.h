#pragma once

#include <string>
#include <string_view>

namespace engine {

// Small values that outlive the program, by key. A key holds a text, an integer or a float; asked for another kind, it
// gives the default. What is set can be read at once and lasts once Save has returned. Main thread.
class Preferences {
 public:
  // From now on the values live in this file. One that cannot be read is set aside beside the new, empty one. Without
  // a file, as before the first Open, they live in memory only.
  static void Open(const std::string& file = {});

  static std::string GetText(std::string_view key, std::string_view fallback = {});
  static int GetInt(std::string_view key, int fallback = 0);
  static float GetFloat(std::string_view key, float fallback = 0);

  static void SetText(std::string_view key, std::string_view value);
  static void SetInt(std::string_view key, int value);
  static void SetFloat(std::string_view key, float value);

  static bool Has(std::string_view key);
  static void Delete(std::string_view key);
  static void DeleteAll();

  // Writes what changed, all or nothing. False when the store refused; the changes then wait for the next Save.
  static bool Save();
};

}  // namespace engine
