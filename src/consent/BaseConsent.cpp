/*
 * Keeps the start button in step with the required toggles and stores the answers when it is
 * clicked.
 */
#include "consent/BaseConsent.h"

#include "engine/controls/Button.h"
#include "platform/Platform.h"

using enum Platform::CONSENT;

bool BaseConsent::IsComplete() const {
  // With no required toggles this is true, and the button is open at once.
  return std::ranges::all_of(requiredToggles, [](const Ref<TSNToggle>& toggle) { return toggle->IsOn(); });
}

void BaseConsent::CheckToggleStatus() {
  // Needs two sprites; at() throws if there are fewer.
  startButtonImage->SetSprite(buttonSprites.at(IsComplete() ? 1 : 0));
  startButtonImage->Get<engine::Button>()->SetInteractable(IsComplete());
}

void BaseConsent::OnClickStartPlayingButton() {
  if (!IsComplete()) return;
  Platform::SetConsentAgree(TOS_Agreed, true);
  if (targetingAdsToggle) Platform::SetConsentAgree(Targeting_Ads_Agreed, targetingAdsToggle->IsOn());
  Close(onDidClickStartPlaying);
}
