/*
 * Keeps the chosen language, tells listeners when it changes, and looks up texts, fonts, materials
 * and sprites by key. The language comes from the preferences when the manager is built;
 * Initialize then announces it for the first time, and ChangeLanguage stores and announces later
 * ones. LoadAllLocalizationManager first fills the text tables and the shared asset caches from
 * one resource folder.
 */
#include "config/BaseLocalizationManager.h"

#include "engine/data/Preferences.h"
#include "engine/data/Text.h"
#include "foundation/TSNLogger.h"

using engine::Preferences;
using engine::Resources;

namespace utility {

static Language StoredLanguage() {
  const int stored =
      Preferences::GetInt(BaseLocalizationManager::currentLanguageKey, static_cast<int>(DeviceLanguage()));
  // A number outside the enum, such as -1, must not be cast; the device's language takes its
  // place, as it does when nothing is stored.
  const bool isKnown = stored >= 0 && stored <= static_cast<int>(Language::Unknown);
  return isKnown ? static_cast<Language>(stored) : DeviceLanguage();
}

BaseLocalizationManager::BaseLocalizationManager() : currentLanguage_(StoredLanguage()) {}

void BaseLocalizationManager::AddListener(Ref<ILocalizationListener> listener) {
  changed_.Add(listener, &ILocalizationListener::OnChangeLanguage);
}
void BaseLocalizationManager::RemoveListener(Ref<ILocalizationListener> listener) {
  changed_.Remove(listener, &ILocalizationListener::OnChangeLanguage);
}

// Unknown as the old language makes the first announcement look like a change. If the current
// language is Unknown itself, nobody is told.
void BaseLocalizationManager::Initialize() { OnChangeLanguage(Language::Unknown, currentLanguage_); }

void BaseLocalizationManager::ChangeLanguage(Language newLanguage) {
  if (newLanguage == currentLanguage_) return;
  // The new language is set and stored before the listeners hear of it, so they already find it in
  // place.
  const Language oldLanguage = std::exchange(currentLanguage_, newLanguage);
  Preferences::SetInt(currentLanguageKey, static_cast<int>(newLanguage));
  OnChangeLanguage(oldLanguage, newLanguage);
}

void BaseLocalizationManager::OnChangeLanguage(Language oldLanguage, Language newLanguage) {
  if (oldLanguage == newLanguage) return;
  changed_(oldLanguage, newLanguage);
  // Comes after the listeners, who may have let go of the old language's assets by then.
  Resources::FreeUnused();
}

std::string BaseLocalizationManager::GetString(const std::string& key, const std::string& defaultValue) const {
  const std::string text = localizationString_.GetString(GetLanguage(), key, defaultValue);
  // Tables may write a line break as a backslash followed by n, or as "[newline]". TryGetString
  // returns the text without these replacements.
  return engine::Replaced(engine::Replaced(text, "\\n", "\n"), "[newline]", "\n");
}

std::optional<std::string> BaseLocalizationManager::TryGetString(const std::string& key) const {
  return localizationString_.TryGetString(GetLanguage(), key);
}

static bool IsBlank(const std::string& text) { return text.find_first_not_of(" \t\r\n") == text.npos; }

engine::Asset<FontAsset> BaseLocalizationManager::GetFont(const std::string& key) const {
  // The key may be the name of a font itself. Otherwise its text in the current language names the
  // font, and a blank text means none.
  if (const auto font = FontAssetCacheHelper::Get(key)) return font;
  const std::string name = GetString(key);
  return IsBlank(name) ? engine::Asset<FontAsset>() : FontAssetCacheHelper::Get(name);
}
engine::Asset<TextMaterial> BaseLocalizationManager::GetMaterial(const std::string& key) const {
  if (const auto material = MaterialCacheHelper::Get(key)) return material;
  const std::string name = GetString(key);
  return IsBlank(name) ? engine::Asset<TextMaterial>() : MaterialCacheHelper::Get(name);
}
// Unlike fonts and materials, a sprite is not looked up by the key itself, just by the name that
// the key's text gives.
const engine::Sprite* BaseLocalizationManager::GetSprite(const std::string& key) const {
  const std::string name = GetString(key);
  return IsBlank(name) ? nullptr : SpriteCacheHelper::Get(name);
}

void LoadAllLocalizationManager::Initialize() {
  // Must come first, because the base class calls the listeners, and they may ask for texts and
  // assets at once.
  LoadResources();
  return BaseLocalizationManager::Initialize();
}

void LoadAllLocalizationManager::LoadResources() try {
  constexpr std::string_view folder = "Localization";
  // A damaged table is logged, and the remaining tables are still loaded.
  for (const auto& table : Resources::LoadAll<engine::TextAsset>(folder))
    if (!localizationString_.LoadStringInfosFromJson(table->text))
      TSNLogger::LogWarning("The texts of " + table.Path() + " end at a damaged row");
  for (const auto& fonts : Resources::LoadAll<FontAssetCacheScriptable>(folder)) FontAssetCacheHelper::Add(fonts);
  for (const auto& materials : Resources::LoadAll<MaterialCacheScriptable>(folder)) MaterialCacheHelper::Add(materials);
  for (const auto& sprites : Resources::LoadAll<SpriteCacheScriptable>(folder))
    SpriteCacheHelper::AddSpriteCacheScriptable(sprites);
}
FAILS_WITH()

}  // namespace utility
