#include "play/PlayExitPopup.h"

#include "foundation/ZDSoundHelper.h"

void PlayExitPopup::OnOpen(const PlayExitQuestion&) {
  ZDSoundHelper::Play("popup");
  loseIcons->Show();
}

void PlayExitPopup::OnPreExit() { ZDSoundHelper::Play("popdown"); }

void PlayExitPopup::OnClickResume() {
  ZDSoundHelper::Play("button_click");
  Close(PlayExitAnswer::GoesOn);
}

void PlayExitPopup::OnClickClose() {
  ZDSoundHelper::Play("button_click");
  Close(PlayExitAnswer::Leaves);
}
