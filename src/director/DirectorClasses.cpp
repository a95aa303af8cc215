/*
 * Enters the popups, the touch overlay, scene loading and the loading indicators in the engine's
 * registry, each component class under a text name that is spelled like the class; a renamed class
 * needs its string looked at too.
 */
#include "director/DirectorClasses.h"

#include "director/CommonTwoButtonPopup.h"
#include "director/LoadingIndicator.h"
#include "director/LoadingIndicatorScene.h"
#include "director/RewardRestorePopup.h"
#include "director/SceneLoading.h"
#include "director/TouchBlockOverlay.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"

using engine::Register;

void RegisterDirector() {
  Register<CommonTwoButtonPopup>("CommonTwoButtonPopup");
  Register<RewardRestorePopup>("RewardRestorePopup");
  Register<TouchBlockOverlay>("TouchBlockOverlay");
  Register<SceneLoading>("SceneLoading");
  Register<LoadingIndicator>("LoadingIndicator");
  Register<LoadingIndicatorScene>("LoadingIndicatorScene");
}
