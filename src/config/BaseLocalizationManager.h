#pragma once

#include <string>

#include "config/FontAssetCacheHelper.h"
#include "config/LocalizationString.h"
#include "config/MaterialCacheHelper.h"
#include "config/SpriteCacheHelper.h"
#include "foundation/Host.h"

namespace utility {

// Hears when the player's language changes.
class ILocalizationListener {
 public:
  virtual ~ILocalizationListener() = default;
  virtual void OnChangeLanguage(Language oldLanguage, Language newLanguage) = 0;
};

// The player's language and all that depends on it. It outlives the program among the preferences; at first it is the
// device's.
class BaseLocalizationManager {
 public:
  static constexpr const char* currentLanguageKey = "DOZAVOZAR_LOCALIZATION_LANGUAGE";

  BaseLocalizationManager();
  virtual ~BaseLocalizationManager() = default;

  // A component that listens twice hears twice.
  virtual void AddListener(Ref<ILocalizationListener> listener);
  virtual void RemoveListener(Ref<ILocalizationListener> listener);

  // Tells all listeners the language that holds.
  virtual void Initialize();
  virtual void ChangeLanguage(Language newLanguage);
  virtual Language GetLanguage() const { return currentLanguage_; }

  // With line breaks for "\n" and "[newline]". Without a text the key itself serves, or the default.
  virtual std::string GetString(const std::string& key) const { return GetString(key, key); }
  virtual std::string GetString(const std::string& key, const std::string& defaultValue) const;
  // Of this language alone and as it is written.
  std::optional<std::string> TryGetString(const std::string& key) const;
  std::vector<std::string> Keys() const { return localizationString_.Keys(); }

  // By their own name, or by the one that the texts give for this language.
  virtual engine::Asset<FontAsset> GetFont(const std::string& key) const;
  virtual engine::Asset<TextMaterial> GetMaterial(const std::string& key) const;
  virtual const engine::Sprite* GetSprite(const std::string& key) const;

 protected:
  virtual void OnChangeLanguage(Language oldLanguage, Language newLanguage);

  LocalizationString localizationString_;

 private:
  Language currentLanguage_;
  Event<Language, Language> changed_;
};

// Knows all texts of the folder "Localization" and everything that it lists.
class LoadAllLocalizationManager : public BaseLocalizationManager {
 public:
  void Initialize() override;

 private:
  void LoadResources();
};

// Keeps a change of language to itself: it holds from the next start.
class LoadOnlyLocalizationManager : public BaseLocalizationManager {
 protected:
  void OnChangeLanguage(Language, Language) override {}
};

}  // namespace utility
using utility::BaseLocalizationManager;
using utility::ILocalizationListener;
using utility::LoadAllLocalizationManager;
using utility::LoadOnlyLocalizationManager;
