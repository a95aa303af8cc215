#include "play/PlayExitPopup.h"

#include "foundation/ZDSoundHelper.h"
#include "ui/screens/SceneUIManager.h"

void PlayExitPopup::OnPreEnter(const UIParameter&) {
  ZDSoundHelper::Play("popup");
  loseIcons->Show();
}

void PlayExitPopup::OnPreExit() { ZDSoundHelper::Play("popdown"); }

void PlayExitPopup::OnBackButton(bool&) { SceneUIManager::Instance()->RequestPopUI(*this, true); }

void PlayExitPopup::OnClickResume() {
  ZDSoundHelper::Play("button_click");
  SceneUIManager::Instance()->RequestPopUI(*this, true);
}

void PlayExitPopup::OnClickClose() {
  ZDSoundHelper::Play("button_click");
  SceneUIManager::Instance()->RequestPopUI(*this, false);
}
