/*
 * Holds the outcome of the age check and answers what is restricted for the player. CheckAgeAsync
 * asks the platform, combines the decision in Model with the country's law, stores the result and
 * then raises the event. The other methods read that stored result, and each has its own answer
 * for the time before it exists. The state belongs to the current World.
 */
#include "consent/Controllers.h"

#include "analytics/AnalyticsHelper.h"
#include "consent/PlatformSignalChecker.h"
#include "engine/data/EnumName.h"
#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"
#include "platform/NativeInterface.h"

namespace AgeSignals {

namespace {
struct State {
  std::optional<AgeCheckResult> lastResult;
  Event<const AgeCheckResult&> onAgeChecked;

  Event<bool> onSignificantChangeConsentChanged;
  // Empty until the first report, so the first ReportChange raises the event even when nothing is
  // required: an empty optional differs from false.
  std::optional<bool> toldRequirement;
  bool wasNoticeShown = false;
};
State& Now() { return World::Current().Own<State>(); }
}  // namespace

const std::optional<AgeCheckResult>& Controllers::LastResult() { return Now().lastResult; }
Event<const AgeCheckResult&>& Controllers::OnAgeChecked() { return Now().onAgeChecked; }

// Without a result this says minor, while IsRestricted says false; callers that ask early must
// expect both.
bool Controllers::IsMinor() { return !LastResult() || LastResult()->IsMinor; }

bool Controllers::IsRestricted(Restrictions restrictions) {
  if (LastResult()) return LastResult()->IsRestricted(restrictions);
  TSNLogger::LogWarning("IsRestricted(" + NameOf(restrictions) +
                        ") called before CheckAgeAsync completed. Returning false.");
  return false;
}

// ---- the check ----

// Only a supervised user where a law speaks of them is a minor. Whoever could not be asked in time counts as an adult.
static AgeCheckResult Combine() {
  const Model& model = Model::Current();
  if (!model.IsSupervised) return AgeCheckResult::Adult();
  // For "US" the preset is ConsentPopup | AttPrompt, that is 2 + 32 = 34.
  const StoreApiLaw* law = RestrictionPresets::LawOf(NativeInterface::GetCurrentLocaleID());
  return {.IsMinor = true,
          .Restrictions = law ? law->Preset : Restrictions::None,
          .SignificantChange = model.SignificantChange};
}

static RaisingTask<AgeCheckResult> AskPlatform() {
  if (!PlatformSignalChecker::IsInit()) {
    TSNLogger::Log("The device cannot tell the age of its user");
    // Unlike a timeout, a missing service gives the fallback: a minor without targeted ads, marked
    // as not completed.
    co_return AgeCheckResult::Fallback();
  }
  co_await PlatformSignalChecker::CheckAge();
  co_return Combine();
}

Task<> Controllers::CheckAgeAsync() {
  if (LastResult()) co_return;
  // Stays the fallback if the check throws, because the assignment below is then never reached.
  AgeCheckResult result = AgeCheckResult::Fallback();
  try {
    result = co_await AskPlatform();
  } catch (const std::exception&) {
    LogCaught(std::source_location::current());
  }
  // Another caller may have finished during the wait. The first result stands, and the event is
  // raised once.
  if (LastResult()) co_return;
  // Stored before the event, so listeners that call IsMinor or IsRestricted already get the new
  // answer.
  Now().lastResult = result;
  TSNLogger::Log(result.ToString());
  Now().onAgeChecked(result);
}

// ---- significant changes ----

SignificantChangeStatus Controllers::SignificantChange() {
  return LastResult() ? LastResult()->SignificantChange : SignificantChangeStatus::Ok;
}

Event<bool>& Controllers::OnSignificantChangeConsentChanged() { return Now().onSignificantChangeConsentChanged; }

void Controllers::ReportChange() {
  State& state = Now();
  const bool isRequired = RequiresSignificantChangeConsent();
  // Remembers the new value and compares the old one in a single step; repeated reports of the
  // same state raise nothing.
  if (std::exchange(state.toldRequirement, isRequired) != isRequired)
    state.onSignificantChangeConsentChanged(isRequired);
  if (isRequired) TellToWaitForParents(SignificantChange());
}

void Controllers::TellToWaitForParents(SignificantChangeStatus status) {
  // The flag is shared by direct calls and ReportChange, so whichever comes first shows the only
  // notice.
  if (std::exchange(Now().wasNoticeShown, true)) return;
  AnalyticsHelper::LogEvent("AgeSignals", "SignificantChangeGated", engine::NameOf(status));
  NativeInterface::ShowAlert(
      "Notice", "A significant app change requires parental consent. You can continue once it is approved.", "OK", {});
}

}  // namespace AgeSignals
