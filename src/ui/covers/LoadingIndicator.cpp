/*
 * Shows the spinner through the shared count and holds the back key from its enabling to its
 * disabling.
 */
#include "ui/covers/LoadingIndicator.h"

#include "foundation/Guard.h"
#include "ui/screens/SceneUIManager.h"

// Blocking and releasing name the same source, so that the two belong together.
static constexpr const char* backKeySource = "LoadingIndicator";

void LoadingIndicator::ShowIndicator(bool resetShowCount) try { Want("UI/General/LoadingIndicator", resetShowCount); }
FAILS_WITH()

void LoadingIndicator::Enabled() {
  CountedOverlay::Enabled();
  if (SceneUIManager::HasInstance()) SceneUIManager::Instance()->BlockBackKey(backKeySource);
}

void LoadingIndicator::Disabled() {
  CountedOverlay::Disabled();
  if (SceneUIManager::HasInstance()) SceneUIManager::Instance()->ReleaseBackKey(backKeySource);
}
