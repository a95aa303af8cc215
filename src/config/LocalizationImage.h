#pragma once

#include "config/LocalizationHelper.h"
#include "engine/draw/Image.h"

namespace utility {

// Shows the picture beside it as the player's language wants it. Without a key the picture's own name is one.
class LocalizationImage : public Component, public ILocalizationListener {
 public:
  std::string spriteKey;

  void ReloadSprite();

  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void OnChangeLanguage(Language, Language) override { ReloadSprite(); }

 private:
  Ref<engine::Image> image_;
  BOOST_DESCRIBE_CLASS(LocalizationImage, (), (spriteKey), (), ())
};
// A picture in the scene is no other than one on a screen.
using LocalizationSpriteView = LocalizationImage;

}  // namespace utility
using utility::LocalizationImage;
using utility::LocalizationSpriteView;
