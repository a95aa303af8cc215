/*
 * Leads the player through the terms, the advertisement question and the tracking step, and stores
 * the answers. A step that has a question holds a ScreenLock and waits on a signal or on UmpHelper
 * until the answer is there. BeginAllAsync awaits the steps one after another, so that one
 * question follows the other. KeepAnswer turns a result of the consent service into stored
 * settings, both at the start and from the settings; without a service AskWithoutService stores
 * the choice itself.
 */
#include "consent/ZDConsentHelper.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "analytics/AnalyticsHelper.h"
#include "config/Language.h"
#include "consent/BaseConsent.h"
#include "consent/ConsentFormWindow.h"
#include "consent/Controllers.h"
#include "consent/UmpHelper.h"
#include "consent/ZDConsentSetting.h"
#include "engine/data/EnumName.h"
#include "foundation/Guard.h"
#include "foundation/ScreenLock.h"
#include "foundation/TSNLogger.h"
#include "platform/NativeInterface.h"
#include "platform/Platform.h"
#include "platform/PlayerPrefsUtil.h"

using AgeSignals::Controllers;
using AgeSignals::Restrictions;

// ---- the terms ----

namespace {

struct TermsAlert {
  Language language;
  const char *message, *terms, *privacy;  // the last two stand in the first
};
// The first for all other languages.
constexpr std::array<TermsAlert, 7> termsAlerts = {{
    {Language::English,
     "By tapping \"OK,\" you confirm that you agree to our Terms of Service and acknowledge our Privacy Policy.",
     "Terms of Service", "Privacy Policy"},
    {Language::French,
     "En appuyant sur \"OK\", vous confirmez que vous acceptez nos Conditions d'utilisation et que vous avez pris "
     "connaissance de notre Politique de confidentialité.",
     "Conditions d'utilisation", "Politique de confidentialité"},
    {Language::German,
     "Durch Tippen auf \"OK\" bestätigen Sie, dass Sie unseren Nutzungsbedingungen zustimmen und unsere "
     "Datenschutzrichtlinie zur Kenntnis genommen haben.",
     "Nutzungsbedingungen", "Datenschutzrichtlinie"},
    {Language::Japanese, "「OK」をタップすることで、利用規約に同意し、プライバシーポリシーを確認したことになります。",
     "利用規約", "プライバシーポリシー"},
    {Language::Korean,
     "\"OK\" 버튼을 누르시면 당사의 이용약관과 개인정보 처리방침에 대해 읽고 확인한 것으로 간주합니다.", "이용약관",
     "개인정보 처리방침"},
    {Language::Portuguese,
     "Ao tocar em \"OK\", você confirma que concorda com nossos Termos de Serviço e reconhece nossa Política de "
     "Privacidade.",
     "Termos de Serviço", "Política de Privacidade"},
    {Language::Spanish,
     "Al tocar \"OK\", confirma que está de acuerdo con nuestros Términos de Servicio y reconoce nuestra Política de "
     "Privacidad.",
     "Términos de Servicio", "Política de Privacidad"},
}};

const TermsAlert& AlertInDeviceLanguage() {
  const auto found = std::ranges::find(termsAlerts, DeviceLanguage(), &TermsAlert::language);
  // English has to stay first in the table, as front() serves a device whose language has no
  // entry.
  return found == termsAlerts.end() ? termsAlerts.front() : *found;
}

}  // namespace

Task<> ZDConsentHelper::BeginAsyncWithSystemAlert() {
  if (Controllers::IsRestricted(Restrictions::ConsentPopup) || Platform::IsTOSAgreed()) co_return;
  // Locked only after the check, so a player with nothing to answer meets no lock. It lasts until
  // the coroutine ends, across the wait below.
  const ScreenLock lock;
  const TermsAlert& alert = AlertInDeviceLanguage();
  const ZDConsentSetting& setting = ZDConsentSetting::Current();
  const bool isKorean = alert.language == Language::Korean;
  const Signal<bool> answer;
  // The words and the addresses are two lists in the same order, terms before privacy; a change to
  // one needs the same change to the other.
  NativeInterface::ShowAlertWithLinks("Notice", alert.message, "OK", {alert.terms, alert.privacy},
                                      {isKorean ? setting.termsOfServiceKRURL : setting.termsOfServiceURL,
                                       isKorean ? setting.privacyPolicyKRURL : setting.privacyPolicyURL},
                                      [answer](bool isAgreed) { answer.Give(isAgreed); });
  co_await Unhurried(answer.Given());
  // Only agreement is stored; after a false answer the function just ends.
  if (answer.Value()) Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, true);
}

// Without a consent service the question about advertisements stands beside the terms.
static const char* WindowOfRegion() {
  // The region counts here, not the language: ko_KR and en_KR both open ConsentKR, while the alert
  // above goes by the device's language.
  if (NativeInterface::GetCurrentLocaleID().find("KR") != std::string::npos) return "ConsentKR";
  return Platform::IsNeedTargetingAdsAgree() && !UmpHelper::UmpImplemented() ? "ConsentEU" : "ConsentWorld";
}

Task<> ZDConsentHelper::BeginAsync() {
  if (Platform::IsTOSAgreed()) co_return;
  const ScreenLock lock;
  const Signal<> started;
  ConsentWindow::Open<BaseConsent>(WindowOfRegion()).onDidClickStartPlaying = [started] { started.Give(); };
  co_await Unhurried(started.Given());
}

Task<> ZDConsentHelper::BeginAllAsync(bool skipATT) {
  co_await BeginAsync();
  co_await BeginCmpAsync();
  if (!skipATT) co_await BeginATTAsync();
}

// ---- advertisements ----

static constexpr const char* rejectedKey = "ZDCONSENT_IS_GDPR_REJECTED";

bool ZDConsentHelper::IsGdprRejected() { return PlayerPrefsUtil::GetBool(rejectedKey); }

// False for a form that could not ask.
static bool KeepAnswer(const UmpResult& result) {
  // Agreed stores true and clears an old refusal; Rejected stores false and sets the refusal.
  // NotRequired clears the refusal but leaves Targeting_Ads_Agreed as it was, and Obtained changes
  // nothing. An error such as LoadError changes nothing either and gives false, which makes the
  // callers log it.
  const bool isAgreed = result.status == UmpStatusType::Agreed, isRejected = result.status == UmpStatusType::Rejected;
  if (isAgreed || isRejected) Platform::SetConsentAgree(Platform::CONSENT::Targeting_Ads_Agreed, isAgreed);
  if (isRejected)
    PlayerPrefsUtil::SetBool(rejectedKey, true);
  else if ((isAgreed || result.status == UmpStatusType::NotRequired) && ZDConsentHelper::IsGdprRejected())
    PlayerPrefsUtil::SetBool(rejectedKey, false);
  return isAgreed || isRejected || result.status == UmpStatusType::NotRequired ||
         result.status == UmpStatusType::Obtained;
}

Task<> ZDConsentHelper::BeginCmpAsync() {
  if (!UmpHelper::UmpImplemented()) co_return;
  const ScreenLock lock;
  const UmpResult result = co_await UmpHelper::ShowConsent();
  // A failed result is logged and no more, so BeginAllAsync goes on to the next step.
  if (KeepAnswer(result)) co_return;
  TSNLogger::LogWarning(fmt::format("BeginCmp :: {} : {}", engine::NameOf(result.status), result.message));
}

// Stored with each change of the switch.
static Task<> AskWithoutService() {
  const Signal<> saved;
  ConsentFormWindow& window = ConsentWindow::Open<ConsentFormWindow>("ConsentTargetingAds");
  // Set before the listener is added, so showing the present choice does not store it as a new
  // one.
  window.choice->Set(Platform::IsTargetingAdsAgreed());
  window.choice->onValueChanged.Add(
      [](bool isAgreed) { Platform::SetConsentAgree(Platform::CONSENT::Targeting_Ads_Agreed, isAgreed); });
  // The bool is not needed: the listener above has stored each change, and this only ends the
  // wait.
  window.answered = [saved](bool) { saved.Give(); };
  co_await Unhurried(saved.Given());
}

Task<> ZDConsentHelper::ShowOptOutAdsSettingAsync() {
  const ScreenLock lock;
  if (!UmpHelper::UmpImplemented()) {
    co_await AskWithoutService();
    co_return;
  }
  // Unlike at the start, the form can be shown even if it was answered before, so an agreement may
  // turn into a refusal here, or the other way round.
  const UmpResult result = co_await UmpHelper::ShowConsentAgain();
  if (!KeepAnswer(result))
    TSNLogger::Log(fmt::format("ShowOptOutAdsSetting :: {} : {}", engine::NameOf(result.status), result.message));
}

// ---- tracking ----

Task<> ZDConsentHelper::BeginATTAsync() {
  // With the restriction nothing is reported; without it the event says not_determined, though no
  // prompt is shown.
  if (Controllers::IsRestricted(Restrictions::AttPrompt)) co_return;
  TSNLogger::Log("ATT.BeginATT::Could not use ATT");
  AnalyticsHelper::LogEvent("tsn_finish_att", "not_determined");
}
