/*
 * Counts one more show of the overlay and replaces the text of any show before it.
 */
#include "ui/covers/LoadingIndicatorScene.h"

#include "engine/draw/Text.h"
#include "foundation/Guard.h"

void LoadingIndicatorScene::ShowIndicator(const std::string& text) try {
  Want("UI/General/LoadingIndicatorScene").infoText->SetText(text);
}
FAILS_WITH()
