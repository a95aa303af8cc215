/*
 * Registers the parent that brings a scene's popups, and the three motions, with the engine under
 * their class names.
 */
#include "spare/popups/PopupLibrary.h"

#include "engine/ui/Classes.h"
#include "spare/popups/PopupManager.h"
#include "spare/popups/PopupMotions.h"

using engine::Register;

void RegisterPopupLibrary() {
  Register<PopupParent>("PopupParent");
  Register<DefaultAnimation>("DefaultAnimation");
  Register<ScaleAnimation>("ScaleAnimation");
  Register<SlideAnimation>("SlideAnimation");
}
