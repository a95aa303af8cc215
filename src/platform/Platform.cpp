/*
 * Runs the platform's start as a fixed chain of steps, keeps the player's consents in the
 * preferences and passes on the moments that other code listens for. InitAsync announces the
 * stored consents, raises the InitBAAS event, starts the modules and the profile, and ends with
 * the steps others have registered. Events and steps live in one State of the current World, so a
 * listener has to be added before the step that concerns it. A consent is stored before it is
 * announced, so listeners may ask for it again.
 */
#include "platform/Platform.h"

#include <algorithm>
#include <array>
#include <vector>

#include "engine/data/Date.h"
#include "engine/services/Services.h"
#include "foundation/Assertion.h"
#include "foundation/TSNLogger.h"
#include "platform/Module.h"
#include "platform/NativeInterface.h"
#include "platform/PlatformContext.h"
#include "platform/Profile.h"

using engine::Preferences;

namespace platform {

namespace {

struct State {
  bool isInitialized = false;
  std::vector<std::function<Task<>(Progress)>> lastSteps;
  Event<> initBAAS, onEnterFromApplicationPause;
  Event<bool> attAgree;
  Event<Platform::CONSENT, bool> onChangeConsentAgree;
};
State& Now() { return World::Current().Own<State>(); }

}  // namespace

// ---- the start ----

namespace {

// Dates know one calendar here, whatever the device's language, so there is nothing to prepare.
Task<> PreventInvalidCalendarException(Progress progress) {
  Report(progress, 1);
  co_return;
}

// Outside of the countries that ask for it, nobody hears of the consent to targeted advertisements.
Task<> InitConsentAsync(Progress progress) {
  // Announced at every start, also while there is no answer yet; listeners then hear false.
  Now().onChangeConsentAgree(Platform::CONSENT::TOS_Agreed, Platform::IsTOSAgreed());
  Report(progress, 0.5f);
  if (Platform::IsNeedTargetingAdsAgree())
    Now().onChangeConsentAgree(Platform::CONSENT::Targeting_Ads_Agreed, Platform::IsTargetingAdsAgreed());
  Report(progress, 1);
  co_return;
}

Task<> InvokeInitBass(Progress progress) {
  Now().initBAAS();
  Report(progress, 1);
  co_return;
}

RaisingTask<> RunLastStep(int index, int count, Progress progress) {
  // Copied, not referenced: a step that registers another one makes the vector grow, which could
  // move the function away while it is still running.
  const auto step = Now().lastSteps.at(static_cast<std::size_t>(index));
  co_await step(StepOf(std::move(progress), index, count));
}

Task<> InvokeOnCompleteInitializeAsync(Progress progress) {
  // Counted once, so a step registered while these run is no longer taken up.
  const int count = static_cast<int>(Now().lastSteps.size());
  co_await AsyncUtility::RunActions("InvokeOnCompleteInitializeAsync", count,
                                    [=](int index) { return RunLastStep(index, count, progress); });
}

// The place in this list is the order of the start. The number of steps and each one's share of
// the progress follow from its size, so a new step needs to be entered only here.
constexpr std::array startSteps{
    PreventInvalidCalendarException, InitConsentAsync, InvokeInitBass, Module::InitAsync, Profile::Init,
    InvokeOnCompleteInitializeAsync};

RaisingTask<> RunStartStep(int index, Progress progress) {
  co_await startSteps.at(static_cast<std::size_t>(index))(StepOf(std::move(progress), index, startSteps.size()));
}

}  // namespace

Task<int> Platform::InitAsync(Progress progress) {
  co_await AsyncUtility::RunActions("InitAsync", startSteps.size(),
                                    [=](int index) { return RunStartStep(index, progress); });
  // Set after the last step, so the steps themselves still see an unfinished start;
  // ShowAlertWithLinks, for one, sets no recover point during them.
  Now().isInitialized = true;
  co_return Success;
}

bool Platform::IsInitialized() { return Now().isInitialized; }
Event<>& Platform::InitBAAS() { return Now().initBAAS; }
void Platform::OnCompleteInitialize(std::function<Task<>(Progress)> listener) {
  Now().lastSteps.push_back(std::move(listener));
}

// ---- consent ----

static constexpr const char* termsKey = "TOS_Agreed";
static constexpr const char* adsKey = "Targeting_Ads_Agreed";
static constexpr const char* adsTimeKey = "targeting_ads_agreed_time";

// Only this exact text is a consent; "no" and everything else count as refused.
static bool IsYes(const char* key) { return Preferences::GetText(key) == "yes"; }

// Older versions kept a number under one of two keys. It counts until there is an answer of today's form; afterwards it
// would bring back a consent that was withdrawn.
static void TakeOverOldTerms() {
  if (Preferences::Has(termsKey)) return;
  // A 1 under either key is enough. With any other number nothing is written, and the next
  // question looks here again.
  if (Preferences::GetInt("GDPR_Agreed") == 1 || Preferences::GetInt("ZD_TermsAgree") == 1)
    Preferences::SetText(termsKey, "yes");
}

bool Platform::IsTOSAgreed() {
  // This question can write: the first call may store "yes" under today's key, which the next line
  // then reads.
  TakeOverOldTerms();
  return IsYes(termsKey);
}
bool Platform::IsTargetingAdsAgreed() { return IsYes(adsKey); }
// A "no" counts as well, for it shows that the question was answered.
bool Platform::IsShownTargetingAdsAgreed() { return Preferences::Has(adsKey); }
std::string Platform::GetTargetingAdsAgreedTime() { return Preferences::GetText(adsTimeKey); }

void Platform::SetConsentAgree(CONSENT type, bool isAgree) {
  const bool isForAds = type == CONSENT::Targeting_Ads_Agreed;
  Preferences::SetText(isForAds ? adsKey : termsKey, isAgree ? "yes" : "no");
  // Removed with the consent, so that agreeing again later gets a new time.
  if (isForAds && !isAgree) Preferences::Delete(adsTimeKey);
  // Agreeing twice in a row keeps the first time: yes on Monday and on Tuesday leaves Monday's,
  // but a no in between leads to Tuesday's.
  if (isForAds && isAgree && !Preferences::Has(adsTimeKey))
    Preferences::SetText(adsTimeKey, engine::Date::Now().Text("MM/dd/yyyy HH:mm:ss"));
  Now().onChangeConsentAgree(type, isAgree);
}

Event<Platform::CONSENT, bool>& Platform::OnChangeConsentAgree() { return Now().onChangeConsentAgree; }

// The European Union and Great Britain.
static constexpr std::array<std::string_view, 28> countriesThatAsk{
    "BE", "FR", "IT", "LU", "NL", "DE", "DK", "IE", "GB", "GR", "PT", "ES", "AT", "FI",
    "SE", "HU", "CY", "CZ", "EE", "LV", "LT", "MT", "PL", "SK", "SI", "BG", "RO", "HR"};

bool Platform::IsNeedTargetingAdsAgree(const std::optional<std::string>& country) {
  // Only a missing country asks the device; a given one is taken as it is. "DE" is in the list,
  // "KR" is not.
  const std::string code = country ? *country : NativeInterface::GetCurrentLocaleID();
  return std::ranges::find(countriesThatAsk, code) != countriesThatAsk.end();
}

Event<bool>& Platform::ATTAgree() { return Now().attAgree; }
// Nothing is stored here; the answer exists only for those who listen.
void Platform::SetATTAgree(bool isAgree) { Now().attAgree(isAgree); }

// ---- moments ----

Event<>& Platform::OnEnterFromApplicationPause() { return Now().onEnterFromApplicationPause; }

void Platform::SetRecoverPoint(std::string_view name) {
  Assertion::Check(!name.empty(), "Platform.SetRecoverPoint is null or empty");
  // A later name replaces the earlier one. Without a context the name is dropped.
  if (PlatformContext* context = PlatformContext::Instance()) context->recoverPoint = name;
}

void Platform::ShowPushPermission(bool insists) {
  using Permission = engine::Reminders::Permission;
  engine::Reminders& notices = *engine::Services::Current().reminders;
  const Permission allowed = notices.Allowed();
  // Who has allowed notices is left alone, and so is who refused, unless the caller insists. One
  // who was never asked is asked in either case.
  if (allowed == Permission::Allowed || (allowed == Permission::Refused && !insists)) return;
  // Set before both ways on, since the question and the settings page can each take the player out
  // of the game.
  SetRecoverPoint("notices");
  if (allowed == Permission::NotAsked)
    notices.Ask([](bool) {});
  else
    notices.OpenSettings();
}

void Platform::SystemAlert(const std::string& title, const std::string& message, const std::string& positiveButton,
                           const std::string& negativeButton, std::function<void(bool)> callback) {
  // Only the message is checked here; NativeInterface::SystemAlert checks the title and the
  // positive button.
  Assertion::Check(!message.empty(), "Platform.SystemAlert message instance is null or empty");
  NativeInterface::SystemAlert(title, message, positiveButton, negativeButton, std::move(callback));
}

}  // namespace platform
