/*
 * Presents one booster with its name, description and picture, and waits for the close button.
 */
#pragma once

#include "play/popups/PlayBooster.h"
#include "ui/screens/Question.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

// Introduces a booster in the first level that has it.
struct ItemUnlockQuestion {
  const char* screen = "ItemUnlockPopup";
  // Points into the constant table, so nobody has to free it.
  const PlayBooster* booster = playBoosters.data();
};

class ItemUnlockPopup : public Screen<ItemUnlockQuestion> {
 public:
  // Does nothing, so the back button can't skip the introduction.
  void OnBackButton(bool&) override {}

  void OnClickClose() { Close(); }

 private:
  void OnOpen(const ItemUnlockQuestion& question) override;

  Ref<engine::Text> name, desc;
  Ref<engine::Image> icon;

  BOOST_DESCRIBE_CLASS(ItemUnlockPopup, (UIBase), (OnClickClose), (), (name, desc, icon))
};
