/*
 * Translates the texts of a consent window when it is enabled and opens the pages behind its
 * links. Words are looked up by object name in a table of their own, first in the device's
 * language, then in English.
 */
#include "consent/FindAndLocalizeAllText.h"

#include <array>
#include <stdexcept>

#include "consent/ZDConsentSetting.h"
#include "engine/data/Text.h"
#include "engine/device/Device.h"
#include "engine/draw/Text.h"
#include "foundation/Assertion.h"

// ---- words ----

CustomLocalizationManager::CustomLocalizationManager() {
  const auto table = engine::Resources::Load<engine::TextAsset>("ZDConsentLocalization");
  Assertion::Check(bool(table), "CustomLocalizationManager.LoadResources textAsset is null");
  // Tested again so that a missing table leaves the manager without words instead of being read.
  if (table) localizationString_.LoadStringInfosFromJson(table->text);
  ChangeLanguage(DeviceLanguage());
}

std::optional<std::string> CustomLocalizationManager::TryGetWords(const std::string& key) const {
  const auto words = TryGetString(key);
  // An empty translation counts as missing and falls back to English.
  return words && !words->empty() ? words : localizationString_.TryGetString(Language::English, key);
}

// Climbs from the text towards the window, and the nearest name with words wins: a "Label" without
// words takes those of the button it stands in. The object must be the window or stand below it,
// or the climb would not end there.
static std::optional<std::string> WordsFor(const SceneObject& object, const SceneObject& window) {
  if (auto words = World::Current().Own<CustomLocalizationManager>().TryGetWords(object.name)) return words;
  return &object == &window ? std::nullopt : WordsFor(*object.Parent(), window);
}

void FindAndLocalizeAllText::Enabled() {
  for (const Ref<engine::Text>& text : Object().GetBelow<engine::Text>(true)) {
    if (text->GetText().find_first_not_of(" \n") == std::string::npos) continue;
    // A text for which no name has words keeps what it shows.
    const std::string words = WordsFor(text->Object(), Object()).value_or(text->GetText());
    // A backslash followed by n in the table becomes a real line break, then {0} becomes the
    // company's name.
    text->SetText(
        engine::Replaced(engine::Replaced(words, "\\n", "\n"), "{0}", ZDConsentSetting::Current().companyDisplayName));
  }
}

// ---- links ----

void RichTextLinker::OnClickLink(std::string link) {
  struct Page {
    std::string_view link;
    // A pointer to member, so the address is read from the current settings at each click.
    std::string ZDConsentSetting::* address;
  };
  static constexpr std::array<Page, 5> pages = {{{"TOS", &ZDConsentSetting::termsOfServiceURL},
                                                 {"PrivacyPolicy", &ZDConsentSetting::privacyPolicyURL},
                                                 {"Ads", &ZDConsentSetting::advertisingPartnersURL},
                                                 {"TOS_KR", &ZDConsentSetting::termsOfServiceKRURL},
                                                 {"PrivacyPolicy_KR", &ZDConsentSetting::privacyPolicyKRURL}}};
  // The link must match exactly, upper and lower case included.
  const auto page = std::ranges::find(pages, link, &Page::link);
  if (page == pages.end()) throw std::out_of_range("there is no page for the link " + link);
  engine::Device::Current().OpenLink(ZDConsentSetting::Current().*page->address);
}
