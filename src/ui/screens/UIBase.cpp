#include "ui/screens/UIBase.h"

#include "ui/screens/SceneUIManager.h"

void UIBase::CloseWith(UIParameter value) { SceneUIManager::Instance()->RequestPopUI(*this, std::move(value)); }

void UIBase::OnBackButton(bool&) { CloseWith(); }

void UIBase::OnClickClose() {
  bool offPrevUI = false;
  OnBackButton(offPrevUI);
}
