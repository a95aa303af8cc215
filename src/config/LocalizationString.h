#pragma once

#include <boost/describe.hpp>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "config/Language.h"

namespace utility {

// A row of a table of texts: one value for each language that the row "Language" names.
struct LocalizationStringInfo {
  std::string key;
  std::vector<std::string> values;
};
BOOST_DESCRIBE_STRUCT(LocalizationStringInfo, (), (key, values))

// The texts of all languages at once, so that a change of language loads nothing.
class LocalizationString {
 public:
  // English where the language has no text. Without that either, the default, and a line in the log.
  std::string GetString(Language language, std::string_view key, std::string_view defaultValue) const;
  // Of this language only.
  std::optional<std::string> TryGetString(Language language, std::string_view key) const;

  // Of all that have a text in English.
  std::vector<std::string> Keys() const;

  // A text that is already there stays. A damaged row ends the table and gives false; the rows before it count.
  bool LoadStringInfosFromJson(std::string_view json);
  bool LoadStringInfos(const std::vector<LocalizationStringInfo>& stringInfos);
  void ClearStringInfos() { strings_.clear(); }

 private:
  const std::string* Find(Language language, std::string_view key) const;

  std::map<Language, std::map<std::string, std::string, std::less<>>> strings_;
};

}  // namespace utility
using utility::LocalizationString;
using utility::LocalizationStringInfo;
