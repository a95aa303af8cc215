/*
 * Registers the popup parent and its three animations, each under its class name, when the
 * function is called.
 */
#include "ui/popups/PopupLibrary.h"

#include "engine/ui/Classes.h"
#include "ui/popups/PopupManager.h"
#include "ui/popups/PopupMotions.h"

using engine::Register;

void RegisterPopupLibrary() {
  Register<PopupParent>("PopupParent");
  Register<DefaultAnimation>("DefaultAnimation");
  Register<ScaleAnimation>("ScaleAnimation");
  Register<SlideAnimation>("SlideAnimation");
}
