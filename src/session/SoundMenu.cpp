/*
 * Keeps the two marks opposite to the options: a mark shows while its sound is off. A click on the
 * menu refreshes both from the options before the menu itself reacts.
 */
#include "session/SoundMenu.h"

#include "player/Root.h"
#include "session/Music.h"

void SoundMenu::OnClickMenu() {
  const Data::OptionsRecord& options = Root::Data().options.record();
  bgmCheck->SetActive(!options.bgm);
  sfxCheck->SetActive(!options.sfx);
  FoldingMenu::OnClickMenu();
}

void SoundMenu::OnClickBgm() { bgmCheck->SetActive(!Music::SwitchMusic()); }
void SoundMenu::OnClickSfx() { sfxCheck->SetActive(!Music::SwitchSounds()); }
