/*
 * Puts the sprite that belongs to spriteKey on the image when enabled, and again at each change of
 * language it hears until disabled.
 */
#include "config/LocalizationImage.h"

namespace utility {

void LocalizationImage::Created() {
  image_ = Get<engine::Image>();
  if (spriteKey.empty()) spriteKey = image_->SpriteName();
}

void LocalizationImage::Enabled() {
  ReloadSprite();
  LocalizationHelper::AddListener(this);
}
void LocalizationImage::Disabled() { LocalizationHelper::RemoveListener(this); }

void LocalizationImage::ReloadSprite() try {
  const engine::Sprite* sprite = LocalizationHelper::GetSprite(spriteKey);
  // Without a sprite the old picture stays.
  if (sprite && sprite != image_->GetSprite()) image_->SetSprite(sprite);
}
FAILS_WITH()

}  // namespace utility
