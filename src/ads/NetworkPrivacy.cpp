/*
 * Turns three answers about privacy into settings of the single ad networks: the age check, the US
 * opt-out and the player's answer to the terms. Start hooks one handler to each source, and each
 * handler sends its own set of words through the same SetPrivacy call. The opt-out and the terms
 * share the words in maySell, so a change to that list touches both.
 */
#include "ads/NetworkPrivacy.h"

#include "consent/Controllers.h"
#include "consent/UmpPrivacySignal.h"
#include "engine/data/Preferences.h"
#include "engine/services/Services.h"
#include "platform/NativeInterface.h"
#include "platform/Platform.h"

using engine::Preferences;

namespace {

// What one network calls a value.
struct Word {
  const char *network, *name;
};

void Tell(const Word& word, bool value) {
  engine::Services::Current().ads->SetPrivacy(word.network, word.name, value ? "true" : "false");
}

void TellAge(const AgeSignals::AgeCheckResult& age) {
  static constexpr Word words[] = {{"AudienceNetwork", "setMixedAudience"},
                                   {"Mintegral", "SetCoppaStatus"},
                                   {"Moloco", "SetIsAgeRestrictedUser"},
                                   {"EngineAds", "user.nonbehavioral"},
                                   {"LiftoffMonetize", "SetCOPPAStatus"}};
  for (const Word& word : words) Tell(word, age.IsRestricted(AgeSignals::Restrictions::TargetedAds));
}

// Some are told that the player's data may not be sold, others that it may.
constexpr Word mayNotSell[] = {
    {"AppLovin", "SetDoNotSell"}, {"Mintegral", "SetDoNotTrackStatus"}, {"Moloco", "SetDoNotSell"}};
constexpr Word maySell[] = {{"EngineAds", "privacy.consent"}, {"LiftoffMonetize", "SetCCPAStatus"}};

void TellOptOut(UsOptOutState state) {
  const bool isOptedOut = state == UsOptOutState::OptedOut;
  // OptedOut sends "true" to these and "false" to those of maySell; any other state sends the
  // reverse to both.
  for (const Word& word : mayNotSell) Tell(word, isOptedOut);
  for (const Word& word : maySell) Tell(word, !isOptedOut);
}

// In the US the answer to the terms does not undo what the player has forbidden.
void TellConsent(Platform::CONSENT, bool isAgreed) {
  Tell({"AppLovin", "SetHasUserConsent"}, isAgreed);
  if (NativeInterface::GetCurrentLocaleID() == "US") {
    // Both must hold: a player who agreed but opted out gives "false", and so does one who did not
    // agree. The return then keeps the GDPR words below from a US locale.
    for (const Word& word : maySell) Tell(word, isAgreed && UmpPrivacySignal::UsOptOut() != UsOptOutState::OptedOut);
    return;
  }
  Tell({"EngineAds", "gdpr.consent"}, isAgreed);
  Tell({"LiftoffMonetize", "SetGDPRStatus 1.0.0"}, isAgreed);
}

// Once for each installation.
void LimitDataUse() {
  static constexpr const char* isLimitedKey = "DOVOzozadov_AudienceNetworkLduFlagEnabled";
  if (Preferences::Has(isLimitedKey)) return;
  engine::Services::Current().ads->SetPrivacy("AudienceNetwork", "dataProcessingOptions", "LDU,0,0");
  // Written after the call, so that a call that throws is tried again at the next start.
  Preferences::SetInt(isLimitedKey, 1);
}

}  // namespace

void NetworkPrivacy::Start() {
  AgeSignals::Controllers::OnAgeChecked().Add(TellAge);
  UmpPrivacySignal::OnUsOptOutChanged(TellOptOut);
  Platform::OnChangeConsentAgree().Add(TellConsent);
  LimitDataUse();
}
