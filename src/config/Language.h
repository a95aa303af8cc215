#pragma once

#include <boost/describe.hpp>
#include <optional>
#include <string_view>

// The languages that a device can speak. Numbers are kept among the preferences, names stand in the texts' tables.
enum class Language : int {
  Afrikaans,
  Arabic,
  Basque,
  Belarusian,
  Bulgarian,
  Catalan,
  Chinese,
  Czech,
  Danish,
  Dutch,
  English,
  Estonian,
  Faroese,
  Finnish,
  French,
  German,
  Greek,
  Hebrew,
  Hungarian,
  Icelandic,
  Indonesian,
  Italian,
  Japanese,
  Korean,
  Latvian,
  Lithuanian,
  Norwegian,
  Polish,
  Portuguese,
  Romanian,
  Russian,
  SerboCroatian,
  Slovak,
  Slovenian,
  Spanish,
  Swedish,
  Thai,
  Turkish,
  Ukrainian,
  Vietnamese,
  ChineseSimplified,
  ChineseTraditional,
  Hindi,
  Unknown
};

std::string_view NameOf(Language language);
// By its name, exactly written.
std::optional<Language> LanguageOfName(std::string_view name);
// The one that this device is set to.
Language DeviceLanguage();
