/*
 * Ties each Language to its name and its device code through one table, in which the position is
 * the number of the enum value. NameOf indexes the table; LanguageOfName and DeviceLanguage search
 * it and turn the position they find back into a Language. A second table adds further codes,
 * which lead by name back to the first.
 */
#include "config/Language.h"

#include <algorithm>
#include <array>
#include <string>

#include "engine/device/Device.h"

namespace {

// An entry does not carry its number, so the main table must keep the order and length of the
// enum: Afrikaans is 0, English 10, Unknown 43. An entry out of place would give wrong names and
// wrong device languages.
struct Entry {
  std::string_view name;
  std::string_view code;  // as the device tells it
};
// In the order of their numbers.
constexpr std::array<Entry, 44> languages = {{{"Afrikaans", "af"},
                                              {"Arabic", "ar"},
                                              {"Basque", "eu"},
                                              {"Belarusian", "be"},
                                              {"Bulgarian", "bg"},
                                              {"Catalan", "ca"},
                                              {"Chinese", "zh"},
                                              {"Czech", "cs"},
                                              {"Danish", "da"},
                                              {"Dutch", "nl"},
                                              {"English", "en"},
                                              {"Estonian", "et"},
                                              {"Faroese", "fo"},
                                              {"Finnish", "fi"},
                                              {"French", "fr"},
                                              {"German", "de"},
                                              {"Greek", "el"},
                                              {"Hebrew", "he"},
                                              {"Hungarian", "hu"},
                                              {"Icelandic", "is"},
                                              {"Indonesian", "id"},
                                              {"Italian", "it"},
                                              {"Japanese", "ja"},
                                              {"Korean", "ko"},
                                              {"Latvian", "lv"},
                                              {"Lithuanian", "lt"},
                                              {"Norwegian", "no"},
                                              {"Polish", "pl"},
                                              {"Portuguese", "pt"},
                                              {"Romanian", "ro"},
                                              {"Russian", "ru"},
                                              {"SerboCroatian", "sh"},
                                              {"Slovak", "sk"},
                                              {"Slovenian", "sl"},
                                              {"Spanish", "es"},
                                              {"Swedish", "sv"},
                                              {"Thai", "th"},
                                              {"Turkish", "tr"},
                                              {"Ukrainian", "uk"},
                                              {"Vietnamese", "vi"},
                                              {"ChineseSimplified", "zh-Hans"},
                                              {"ChineseTraditional", "zh-Hant"},
                                              {"Hindi", "hi"},
                                              {"Unknown", ""}}};

// Other codes of the same languages.
constexpr std::array<Entry, 5> others = {{{"Norwegian", "nb"},
                                          {"Norwegian", "nn"},
                                          {"SerboCroatian", "sr"},
                                          {"SerboCroatian", "hr"},
                                          {"SerboCroatian", "bs"}}};

}  // namespace

// A number outside 0 to 43 makes at() throw std::out_of_range; a negative one does so too, as the
// cast makes it huge.
std::string_view NameOf(Language language) { return languages.at(static_cast<std::size_t>(language)).name; }

// Case counts: "Korean" gives 23, "korean" gives nothing. "Unknown" is a name like the others and
// gives Language::Unknown, not an empty result.
std::optional<Language> LanguageOfName(std::string_view name) {
  const auto found = std::ranges::find(languages, name, &Entry::name);
  if (found == languages.end()) return std::nullopt;
  return static_cast<Language>(found - languages.begin());
}

Language DeviceLanguage() {
  const auto& facts = engine::Device::Current().facts;
  // Chinese is settled first, because the table has "zh" as well and would answer with plain
  // Chinese. The country picks the script: "zh" with "TW" gives ChineseTraditional, with "CN"
  // ChineseSimplified.
  if (facts.language == "zh") {
    const bool isTraditional = facts.country == "TW" || facts.country == "HK" || facts.country == "MO";
    return isTraditional ? Language::ChineseTraditional : Language::ChineseSimplified;
  }
  if (const auto found = std::ranges::find(languages, facts.language, &Entry::code); found != languages.end())
    return static_cast<Language>(found - languages.begin());
  // Codes that the main table lacks get a second chance: "nb" leads to the name "Norwegian" and so
  // to 26.
  const auto other = std::ranges::find(others, facts.language, &Entry::code);
  // The result of LanguageOfName is used unchecked, so each name in others must stand in the main
  // table as well.
  return other == others.end() ? Language::Unknown : *LanguageOfName(other->name);
}
