#pragma once

#include "config/LocalizationHelper.h"
#include "engine/draw/Text.h"

namespace utility {

// Shows the words beside it in the player's language, in the letters that suit it. Keys that a template leaves out are
// made up: the object's name for the words.
class LocalizationText : public Component, public ILocalizationListener {
 public:
  bool skipChangeText = false;
  std::string textKey;  // "__NONE__" leaves the words alone too
  std::string fontKey, fontMaterialKey;

  // Of all words that a template can name.
  static std::vector<std::string> Keys() { return LocalizationHelper::Manager().Keys(); }

  // Makes the words that stand there the key.
  void Initialize();

  void ReloadAll();
  virtual void ChangeText();
  virtual void ChangeFont();
  virtual void ChangeFontMaterial();

  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void OnChangeLanguage(Language, Language) override { ReloadAll(); }

 private:
  Ref<engine::Text> text_;
  BOOST_DESCRIBE_CLASS(LocalizationText, (), (skipChangeText, textKey, fontKey, fontMaterialKey), (), ())
};

}  // namespace utility
using utility::LocalizationText;
