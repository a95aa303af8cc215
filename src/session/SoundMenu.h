#pragma once

#include "ui/screens/FoldingMenu.h"

// A menu with the switches for music and sound.
class SoundMenu : public FoldingMenu {
 public:
  void OnClickMenu() override;
  void OnClickBgm();
  void OnClickSfx();

 private:
  Ref<SceneObject> bgmCheck, sfxCheck;  // switched off
  BOOST_DESCRIBE_CLASS(SoundMenu, (FoldingMenu), (OnClickBgm, OnClickSfx), (), (bgmCheck, sfxCheck))
};
