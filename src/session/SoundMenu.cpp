#include "session/SoundMenu.h"

#include "engine/ui/Animator.h"
#include "puzzle/level/Root.h"
#include "session/Music.h"
#include "ui/screens/PressSound.h"

void SoundMenu::OnClickMenu() {
  if (isOpen_) return PressSound::Omit();
  const Data::OptionsRecord& options = Root::Data().options.record();
  bgmCheck->SetActive(!options.bgm);
  sfxCheck->SetActive(!options.sfx);
  Get<engine::Animator>()->Play("open");
}

void SoundMenu::OnCloseFloatingButtons() {
  if (isOpen_) Get<engine::Animator>()->Play("close");
}

void SoundMenu::Fold() { Get<engine::Animator>()->Play(isOpen_ ? "close" : "folded"); }

void SoundMenu::OnMenuClosed() {
  isOpen_ = false;
  Get<engine::Animator>()->Play("folded");
}

void SoundMenu::OnClickBgm() { bgmCheck->SetActive(!Music::SwitchMusic()); }
void SoundMenu::OnClickSfx() { sfxCheck->SetActive(!Music::SwitchSounds()); }
