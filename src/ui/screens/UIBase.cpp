/*
 * Plays a screen's sounds around its hooks and turns a close into a request to the SceneUIManager.
 */
#include "ui/screens/UIBase.h"

#include "foundation/ZDSoundHelper.h"
#include "ui/screens/SceneUIManager.h"

void UIBase::Enter(const UIParameter& parameter) {
  OnPreEnter(parameter);
  // Read after the hook, so OnPreEnter can still choose the sound.
  if (!openSound.empty()) ZDSoundHelper::Play(openSound);
}

void UIBase::Leave() {
  if (!closeSound.empty()) ZDSoundHelper::Play(closeSound);
  OnPreExit();
}

void UIBase::CloseWith(UIParameter value) { SceneUIManager::Instance()->RequestPopUI(*this, std::move(value)); }

void UIBase::OnBackButton(bool&) { CloseWith(); }

void UIBase::OnClickClose() {
  // An override of OnBackButton rules the cross too, but what it writes here is dropped.
  bool offPrevUI = false;
  OnBackButton(offPrevUI);
}
