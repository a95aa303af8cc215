/*
 * Keeps one map of texts for each language and looks texts up by key. A table fills the maps row
 * by row: the row "Language" says which language each column holds, so it has to come before the
 * rows of texts.
 */
#include "config/LocalizationString.h"

#include <stdexcept>

#include "engine/data/Json.h"
#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"

namespace utility {

const std::string* LocalizationString::Find(Language language, std::string_view key) const {
  const auto texts = strings_.find(language);
  if (texts == strings_.end()) return nullptr;
  const auto text = texts->second.find(key);
  return text == texts->second.end() ? nullptr : &text->second;
}

std::string LocalizationString::GetString(Language language, std::string_view key,
                                          std::string_view defaultValue) const {
  // An empty text counts as missing here, so English takes its place; an empty English text is
  // returned as it is.
  if (const std::string* text = Find(language, key); text && !text->empty()) return *text;
  if (const std::string* text = Find(Language::English, key)) return *text;
  TSNLogger::LogError("LocalizationString Not Found: " + std::string(key));
  return std::string(defaultValue);
}

std::optional<std::string> LocalizationString::TryGetString(Language language, std::string_view key) const {
  const std::string* text = Find(language, key);
  return text ? std::optional(*text) : std::nullopt;
}

std::vector<std::string> LocalizationString::Keys() const {
  std::vector<std::string> keys;
  if (const auto english = strings_.find(Language::English); english != strings_.end())
    for (const auto& [key, text] : english->second) keys.push_back(key);
  return keys;
}

bool LocalizationString::LoadStringInfosFromJson(std::string_view json) try {
  return LoadStringInfos(engine::FromJsonText<std::vector<LocalizationStringInfo>>(json));
}
FAILS_WITH(false)

bool LocalizationString::LoadStringInfos(const std::vector<LocalizationStringInfo>& stringInfos) try {
  std::vector<Language> columns;
  for (const auto& [key, values] : stringInfos) {
    if (key == "Language") {
      // A name that is not known still takes its column, so the ones after it keep their
      // languages.
      for (const std::string& name : values) columns.push_back(LanguageOfName(name).value_or(Language::Unknown));
      continue;
    }
    // With the languages "Korean" and "English" the second value of a row goes to English. A row
    // may be shorter; a third value throws, after the first two are stored.
    for (std::size_t i = 0; i < values.size(); ++i) {
      if (i >= columns.size()) throw std::out_of_range("'" + key + "' has more texts than there are languages");
      if (!strings_[columns[i]].emplace(key, values[i]).second)
        TSNLogger::LogError("exception: stringKey: '[" + std::string(NameOf(columns[i])) + ", " + key +
                            "]', it is there already, ");
    }
  }
  return true;
}
FAILS_WITH(false)

}  // namespace utility
