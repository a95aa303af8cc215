/*
 * Looks up words, font and material by their keys and puts them on the text, when enabled and at
 * each change of language it hears until disabled. An empty font or material key, or a lookup
 * without a result, leaves what is there.
 */
#include "config/LocalizationText.h"

namespace utility {

void LocalizationText::Created() {
  text_ = Get<engine::Text>();
  if (LocalizationHelper::GlobalSetting().AutoInitializeComponent && textKey.empty()) textKey = Object().name;
}

void LocalizationText::Enabled() {
  // Changes of language go unheard while disabled, so everything is looked up afresh.
  ReloadAll();
  LocalizationHelper::AddListener(this);
}
void LocalizationText::Disabled() { LocalizationHelper::RemoveListener(this); }

void LocalizationText::Initialize() {
  if (!text_) return;
  textKey = text_->GetText();
  // A line break between "a" and "b" gives the key "a[newline]b"; GetString turns the mark back
  // into a break.
  for (std::size_t at = textKey.find('\n'); at != textKey.npos; at = textKey.find('\n', at))
    textKey.replace(at, 1, "[newline]");
}

void LocalizationText::ReloadAll() {
  const LocalizationGlobalSetting& setting = LocalizationHelper::GlobalSetting();
  ChangeText();
  if (setting.EnableChangeFontByComponent) ChangeFont();
  if (setting.EnableChangeMaterialByComponent) ChangeFontMaterial();
}

void LocalizationText::ChangeText() try {
  if (skipChangeText || textKey == "__NONE__") return;
  const std::string words = LocalizationHelper::GetString(textKey);
  if (!words.empty()) text_->SetText(words);
}
FAILS_WITH()

void LocalizationText::ChangeFont() try {
  if (fontKey.empty()) return;
  if (const auto font = LocalizationHelper::GetFont(fontKey)) text_->style.font = font->Row();
}
FAILS_WITH()

void LocalizationText::ChangeFontMaterial() try {
  if (fontMaterialKey.empty()) return;
  if (const auto material = LocalizationHelper::GetMaterial(fontMaterialKey)) material->Cover(text_->style);
}
FAILS_WITH()

}  // namespace utility
