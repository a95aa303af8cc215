#include "spare/pages/OverlayManager.h"

#include "spare/popups/PopupManager.h"

void OverlayManager::Show(const std::string& name, const UIParameter& param) try {
  const Ref<OverlayHandler> overlay = overlays_.Find(name);
  if (!overlay || overlay->Object().IsActiveItself()) return;
  overlay->Object().SetActive(true);
  overlay->OnWillEnter(param);
  overlay->OnDidEnter(param);
}
FAILS_WITH()

void OverlayManager::Close(const std::string& name) {
  const Ref<OverlayHandler> overlay = overlays_.Find(name);
  if (!overlay || !overlay->Object().IsActiveItself()) return;
  UniversalUtility::InvokeSafely([&] {
    overlay->OnWillLeave();
    overlay->OnDidLeave();
  });
  overlay->Object().SetActive(false);
}

bool OverlayManager::IsActive(const std::string& name) const {
  const Ref<OverlayHandler> overlay = overlays_.Find(name);
  return overlay && overlay->Object().IsActiveItself();
}

void OverlayParent::Created() {
  PopupManager::Instance().Clear();
  for (const Ref<OverlayHandler>& overlay : Object().GetBelow<OverlayHandler>(true)) {
    overlay->Object().SetActive(false);
    OverlayManager::Instance().Add(overlay->Object().name, overlay);
  }
}
