/*
 * Finds overlays by name, switches them on or off, and calls the two steps of entering or leaving
 * in their order.
 */
#include "spare/pages/OverlayManager.h"

void OverlayManager::Show(const std::string& name, const UIParameter& param) try {
  const Ref<OverlayHandler> overlay = Find(name);
  if (!overlay || overlay->Object().IsActiveItself()) return;
  overlay->Show();
  overlay->OnWillEnter(param);
  overlay->OnDidEnter(param);
}
FAILS_WITH()

void OverlayManager::Close(const std::string& name) {
  const Ref<OverlayHandler> overlay = Find(name);
  if (!overlay || !overlay->Object().IsActiveItself()) return;
  // The overlay hears that it leaves while its object is still active; Hide comes after both
  // calls.
  UniversalUtility::InvokeSafely([&] {
    overlay->OnWillLeave();
    overlay->OnDidLeave();
  });
  overlay->Hide();
}

bool OverlayManager::IsActive(const std::string& name) const {
  const Ref<OverlayHandler> overlay = Find(name);
  return overlay && overlay->Object().IsActiveItself();
}
