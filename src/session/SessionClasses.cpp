/*
 * Tells the engine in one call which class stands behind each name of these menus, popups and
 * covers. The names are plain text that nothing here ties to the types: CommonTwoButtonPopup, for
 * one, is also the screen that TwoButtonQuestion names, and the two must stay alike.
 */
#include "session/SessionClasses.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "session/SceneLoading.h"
#include "session/SoundMenu.h"
#include "ui/covers/CommonTwoButtonPopup.h"
#include "ui/covers/LoadingIndicator.h"
#include "ui/covers/LoadingIndicatorScene.h"
#include "ui/covers/RewardAdFailPopup.h"
#include "ui/covers/TouchBlockOverlay.h"
#include "ui/screens/FoldingMenu.h"

using engine::Register;

void RegisterSession() {
  Register<CommonTwoButtonPopup>("CommonTwoButtonPopup");
  Register<RewardAdFailPopup>("RewardAdFailPopup");
  Register<TouchBlockOverlay>("TouchBlockOverlay");
  Register<FoldingMenu>("FoldingMenu");
  Register<SoundMenu>("SoundMenu");
  Register<SceneLoading>("SceneLoading");
  Register<LoadingIndicator>("LoadingIndicator");
  Register<LoadingIndicatorScene>("LoadingIndicatorScene");
}
