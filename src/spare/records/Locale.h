#pragma once

#include <string>
#include <string_view>

enum class LocaleType : int { EN, SE, DK, NO, DE };

// An older table of texts for five countries. The device's language chooses one row, once, when a text is first asked
// for; others than these five read English.
class Locale {
 public:
  static LocaleType Current();
  static std::string_view Name();  // "EN"
  // The key itself when the table has no such text.
  static std::string GetString(const std::string& key);

  // Adds the row of a table in the assets: one column for each key, one line for each country. False when there is no
  // such table. Without a line for this country its last one serves.
  static bool LoadStringTable(const std::string& resName);
};

// One text in the five languages.
struct LocaleString {
  std::string EN, SE, DK, NO, DE;

  const std::string& ToString() const;
  void Set(LocaleType locale, std::string value);
  void SetAll(const std::string& value);
};
