#pragma once

#include "ui/screens/UIBase.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

// Introduces a booster in the first level that has it. Opened with its UseItem.
class ItemUnlockPopup : public UIBase {
 public:
  void OnPreEnter(const UIParameter& parameter) override;
  void OnPreExit() override;
  void OnBackButton(bool&) override {}

  void OnClickClose();

 private:
  Ref<engine::Text> name, desc;
  Ref<engine::Image> icon;

  BOOST_DESCRIBE_CLASS(ItemUnlockPopup, (UIBase), (OnClickClose), (), (name, desc, icon))
};
