#include "session/SessionClasses.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "session/CommonTwoButtonPopup.h"
#include "session/FoldingMenu.h"
#include "session/LoadingIndicator.h"
#include "session/LoadingIndicatorScene.h"
#include "session/RewardAdFailPopup.h"
#include "session/SceneLoading.h"
#include "session/SoundMenu.h"
#include "session/TouchBlockOverlay.h"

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
