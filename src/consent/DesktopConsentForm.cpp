/*
 * Plays the part of a consent service with the game's own windows. Update works out the status
 * from the country, the age and the stored answer; Show and ShowPrivacyOptions open a window and
 * write the answer to Preferences, where CMPDataAccess reads it.
 */
#include "consent/DesktopConsentForm.h"

#include "consent/CMPDataAccess.h"
#include "consent/ConsentFormWindow.h"
#include "consent/UmpPrivacySignal.h"
#include "engine/ui/Templates.h"
#include "platform/NativeInterface.h"
#include "platform/Platform.h"

using engine::ConsentStatus;
using engine::Preferences;

static constexpr const char *adsWindow = "ConsentForm", *usWindow = "ConsentPrivacyOptions";
static constexpr std::size_t purposes = 11;

// Posts the answer instead of calling it inside Update or Load; both values are copied, as the
// caller has returned by then.
static void Later(engine::ConsentForm::Answer answer, std::string error = {}) {
  World::Current().Post([=] { answer(error); });
}

// A child cannot consent, and is not asked.
void DesktopConsentForm::Update(bool isUnderAge, Answer onAnswer) {
  if (isUnderAge || !Platform::IsNeedTargetingAdsAgree())
    status_ = ConsentStatus::NotRequired;
  else
    status_ = CMPDataAccess::GetPurposeConsents().empty() ? ConsentStatus::Required : ConsentStatus::Obtained;
  Later(onAnswer);
}

bool DesktopConsentForm::MayRequestAds() const {
  // Obtained means answered, not agreed: ads may be requested after a refusal too.
  return status_ == ConsentStatus::NotRequired || status_ == ConsentStatus::Obtained;
}

bool DesktopConsentForm::ArePrivacyOptionsRequired() const { return NativeInterface::GetCurrentLocaleID() == "US"; }

void DesktopConsentForm::Load(Answer onLoaded) {
  Later(onLoaded, engine::Templates::Exists(adsWindow) ? "" : "there is no consent form");
}

void DesktopConsentForm::Show(Answer onClosed) {
  // The window is already open when its handler is set. The handler uses this form, which must
  // outlive the window.
  ConsentWindow::Open<ConsentFormWindow>(adsWindow).answered = [this, onClosed](bool isAgreed) {
    // One answer fills all purposes: eleven times '1' or eleven times '0'.
    Preferences::SetText(CMPDataAccess::purposeConsentsKey, std::string(purposes, isAgreed ? '1' : '0'));
    status_ = ConsentStatus::Obtained;
    onClosed({});
  };
}

void DesktopConsentForm::ShowPrivacyOptions(Answer onClosed) {
  ConsentFormWindow& window = ConsentWindow::Open<ConsentFormWindow>(usWindow);
  // The switch starts from the stored choice; on means opted out.
  window.choice->Set(UmpPrivacySignal::UsOptOut() == UsOptOutState::OptedOut);
  window.answered = [onClosed](bool isOptedOut) {
    Preferences::SetText(CMPDataAccess::gppStringKey,
                         isOptedOut ? GppUsNatReader::OptedOutGpp : GppUsNatReader::NotOptedOutGpp);
    onClosed({});
  };
}
