#include "ui/screens/UIBase.h"

#include "ui/screens/SceneUIManager.h"

void UIBase::OnBackButton(bool&) { SceneUIManager::Instance()->RequestPopUI(*this); }

void UIBase::OnClickClose() {
  bool offPrevUI = false;
  OnBackButton(offPrevUI);
}
