#pragma once

#include <memory>

#include "config/BaseLocalizationManager.h"

namespace utility {

// What localized components do by themselves.
struct LocalizationGlobalSetting {
  bool AutoInitializeComponent = true;  // make up the keys that their templates leave out
  bool EnableChangeFontByComponent = true;
  bool EnableChangeMaterialByComponent = true;
};

// The manager that the whole game uses. It knows no text before Initialize.
class LocalizationHelper {
 public:
  static BaseLocalizationManager& Manager();
  static const LocalizationGlobalSetting& GlobalSetting();
  // Listeners stay with the manager that they joined. None: a fresh one at the next use.
  static void SetManager(std::unique_ptr<BaseLocalizationManager> localizationManager);
  // Once, at start-up.
  static void Initialize(const LocalizationGlobalSetting& setting = {});

  static void ChangeLanguage(Language language) { return Manager().ChangeLanguage(language); }
  static Language GetLanguage() { return Manager().GetLanguage(); }
  static void AddListener(Ref<ILocalizationListener> listener) { return Manager().AddListener(listener); }
  static void RemoveListener(Ref<ILocalizationListener> listener) { return Manager().RemoveListener(listener); }
  static std::string GetString(const std::string& key) { return Manager().GetString(key); }
  static std::string GetString(const std::string& key, const std::string& defaultValue) {
    return Manager().GetString(key, defaultValue);
  }
  static std::optional<std::string> TryGetString(const std::string& key) { return Manager().TryGetString(key); }
  static engine::Asset<FontAsset> GetFont(const std::string& key) { return Manager().GetFont(key); }
  static engine::Asset<TextMaterial> GetMaterial(const std::string& key) { return Manager().GetMaterial(key); }
  static const engine::Sprite* GetSprite(const std::string& key) { return Manager().GetSprite(key); }
};

}  // namespace utility
using utility::LocalizationGlobalSetting;
using utility::LocalizationHelper;
