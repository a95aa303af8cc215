/*
 * Keeps one table of texts, filled from CSV assets for a single country. The first call that needs
 * it creates it, which fixes the locale and loads two assets; LoadStringTable later adds to the
 * same map. LocaleString holds its five texts itself and takes only the locale from the table.
 */
#include "spare/records/Locale.h"

#include <algorithm>
#include <array>
#include <map>

#include "config/Language.h"
#include "engine/data/Resources.h"
#include "foundation/Host.h"
#include "foundation/TSNLogger.h"
#include "spare/records/CsvFileReader.h"

using engine::Resources;
using engine::TextAsset;

static LocaleType LocaleOf(Language language) {
  switch (language) {
    case Language::Danish: return LocaleType::DK;
    case Language::German: return LocaleType::DE;
    case Language::Norwegian: return LocaleType::NO;
    case Language::Swedish: return LocaleType::SE;
    default: return LocaleType::EN;
  }
}

// In the order of LocaleType, whose value is the index.
static constexpr std::array<std::string_view, 5> names = {"EN", "SE", "DK", "NO", "DE"};
static std::string_view NameOf(LocaleType locale) { return names.at(static_cast<std::size_t>(locale)); }

namespace {

// The locale's initializer runs before the constructor's body, so both loads already know which
// row to look for.
struct Table {
  Table() {
    Load("platformCommonText");
    Load("StringTable");
  }
  bool Load(const std::string& resName);

  LocaleType locale = LocaleOf(DeviceLanguage());
  std::map<std::string, std::string> texts;
};

bool Table::Load(const std::string& resName) {
  const auto resource = Resources::Load<TextAsset>(resName);
  if (!resource) {
    TSNLogger::LogWarning("stringTable [" + resName + "] not found");
    return false;
  }
  CsvFileReader reader(resource->text);
  CsvRow keys;
  reader.ReadRow(keys);
  CsvRow row = keys;
  // The search ends at the country's row, at an empty line or at the end. In the last two cases
  // `row` still holds the line read last, or the keys themselves if none followed.
  while (reader.ReadRow(row) && row.front() != NameOf(locale)) {
  }
  // Column 0 names the country, so texts begin at 1. With keys "key,OK" and the row "SE,Okej",
  // texts["OK"] becomes "Okej"; a key loaded earlier is overwritten.
  for (std::size_t i = 1; i < std::min(row.size(), keys.size()); ++i) texts[keys[i]] = row[i];
  // A row of 2 fields under 4 keys reports keys[2], the first without a text; the texts before it
  // are kept.
  if (row.size() < keys.size())
    TSNLogger::LogError("Miss match Locale String Table : " + keys[std::max<std::size_t>(1, row.size())]);
  return true;
}

Table& Texts() { return World::Current().Own<Table>(); }

}  // namespace

LocaleType Locale::Current() { return Texts().locale; }
std::string_view Locale::Name() { return NameOf(Current()); }

std::string Locale::GetString(const std::string& key) {
  const auto& texts = Texts().texts;
  const auto found = texts.find(key);
  return found == texts.end() ? key : found->second;
}

bool Locale::LoadStringTable(const std::string& resName) { return Texts().Load(resName); }

const std::string& LocaleString::ToString() const {
  // Must follow the order of LocaleType, as must the list in Set.
  const std::array texts = {&EN, &SE, &DK, &NO, &DE};
  return *texts.at(static_cast<std::size_t>(Locale::Current()));
}

void LocaleString::Set(LocaleType locale, std::string value) {
  const std::array texts = {&EN, &SE, &DK, &NO, &DE};
  *texts.at(static_cast<std::size_t>(locale)) = std::move(value);
}

void LocaleString::SetAll(const std::string& value) { EN = SE = DK = NO = DE = value; }
