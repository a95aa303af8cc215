/*
 * Registers the five classes of covers, each under its own name, through a function that the
 * room's constant carries.
 */
#include "foundation/Room.h"

#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "ui/covers/CommonTwoButtonPopup.h"
#include "ui/covers/LoadingIndicator.h"
#include "ui/covers/LoadingIndicatorScene.h"
#include "ui/covers/RewardAdFailPopup.h"
#include "ui/covers/TouchBlockOverlay.h"

using engine::Register;

static void Classes() {
  Register<CommonTwoButtonPopup>("CommonTwoButtonPopup");
  Register<RewardAdFailPopup>("RewardAdFailPopup");
  Register<TouchBlockOverlay>("TouchBlockOverlay");
  Register<LoadingIndicator>("LoadingIndicator");
  Register<LoadingIndicatorScene>("LoadingIndicatorScene");
}

namespace rooms {
// A const at namespace scope is private to its file by default; extern lets others link to it.
extern const Room uiCovers{.classes = Classes};
}
