#include "config/LocalizationText.h"

namespace utility {

void LocalizationText::Created() {
  text_ = Get<engine::Text>();
  if (LocalizationHelper::GlobalSetting().AutoInitializeComponent && textKey.empty()) textKey = Object().name;
}

void LocalizationText::Enabled() {
  ReloadAll();
  LocalizationHelper::AddListener(this);
}
void LocalizationText::Disabled() { LocalizationHelper::RemoveListener(this); }

void LocalizationText::Initialize() {
  if (!text_) return;
  textKey = text_->GetText();
  for (std::size_t at = textKey.find('\n'); at != textKey.npos; at = textKey.find('\n', at))
    textKey.replace(at, 1, "[newline]");
}

int LocalizationText::ReloadAll() {
  const LocalizationGlobalSetting& setting = LocalizationHelper::GlobalSetting();
  ChangeText();
  if (setting.EnableChangeFontByComponent) ChangeFont();
  if (setting.EnableChangeMaterialByComponent) ChangeFontMaterial();
  return Success;
}

int LocalizationText::ChangeText() try {
  if (skipChangeText || textKey == "__NONE__") return Success;
  const std::string words = LocalizationHelper::GetString(textKey);
  if (!words.empty()) text_->SetText(words);
  return Success;
}
FAILS_WITH(Fail)

int LocalizationText::ChangeFont() try {
  if (fontKey.empty()) return Success;
  if (const auto font = LocalizationHelper::GetFont(fontKey)) text_->style.font = font->Row();
  return Success;
}
FAILS_WITH(Fail)

int LocalizationText::ChangeFontMaterial() try {
  if (fontMaterialKey.empty()) return Success;
  if (const auto material = LocalizationHelper::GetMaterial(fontMaterialKey)) material->Cover(text_->style);
  return Success;
}
FAILS_WITH(Fail)

}  // namespace utility
