/*
 * Asks the platform's age service and waits, with a time limit, until a decision stands in Model.
 * CheckAge starts the request through CallAPI and then looks at Model once a frame. The service's
 * answer arrives in OnAnswer, which ends in one of Model's methods; those lead to a completed
 * decision, and that ends the wait. AndroidNativeWait measures the time, with separate limits for
 * an open access request and for the service itself.
 */
#include "consent/PlatformSignalChecker.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/EnumName.h"
#include "engine/services/Services.h"
#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"
#include "platform/NativeInterface.h"

using engine::AgeSignal;
using engine::Services;

namespace AgeSignals {

// ---- the decision ----

Model& Model::Current() { return World::Current().Own<Model>(); }

void Model::Decide(Model decision) {
  *this = decision;
  // Set after the copy, which would otherwise overwrite it with the decision's own flag.
  IsAgeCheckCompleted = true;
}

void Model::Supervised(int ageLower, int ageUpper, SignificantChangeStatus significantChange) {
  // Starts from a fresh Model, so nothing of an earlier decision remains.
  Model decision;
  decision.IsSupervised = true;
  decision.AgeLower = ageLower;
  decision.AgeUpper = ageUpper;
  decision.SignificantChange = significantChange;
  Decide(decision);
}

void Model::Unknown(AgeSignalUnknownReason reason) {
  TSNLogger::Log(fmt::format("The age is not known: {}", engine::NameOf(reason)));
  // The reason goes to the log alone; the decision is a default Model, the same as after an error.
  Decide({});
}

void Model::Error(const std::string& message) {
  TSNLogger::Log("The age check failed: " + (message.empty() ? "Unknown Error" : message));
  Decide({});
}

// ---- the store's answer ----

static AgeSignalUnknownReason ReasonOf(const std::string& text) {
  using enum AgeSignalUnknownReason;
  static constexpr std::array<std::pair<std::string_view, AgeSignalUnknownReason>, 5> reasons = {
      {{"UNKNOWN", Unknown},
       {"NOT_ELIGIBLE", NotEligible},
       {"NOT_SHARED", DeclinedSharing},
       {"DECLARED", Declared},
       {"VERIFICATION_REQUIRED", VerificationRequired}}};
  const auto found = std::ranges::find(reasons, text, &std::pair<std::string_view, AgeSignalUnknownReason>::first);
  // Texts the table does not have, an empty one included, become Other.
  return found == reasons.end() ? Other : found->second;
}

static SignificantChangeStatus ApprovalOf(const std::string& status) {
  using enum SignificantChangeStatus;
  if (status == "SUPERVISED_APPROVAL_PENDING") return Pending;
  if (status == "SUPERVISED_APPROVAL_DENIED") return Denied;
  if (status == "CONSENT_NOT_GRANTED") return NotGranted;
  // Any other status asks for no approval.
  return Ok;
}

// Nothing that tells who the child is, or how old, leaves the device or stays in its log.
static void OnSupervised(const AgeSignal& signal) {
  const std::string country = NativeInterface::GetCurrentLocaleID();
  const bool isTarget = RestrictionPresets::LawOf(country) != nullptr;
  TSNLogger::Log(fmt::format("onSupervised: user status is {}, {} id, locale={}, isTarget={}", signal.status,
                             signal.id.empty() ? "no" : "an", country, isTarget));
  if (signal.id.empty()) AnalyticsHelper::LogEvent("AgeSignals", "test", "no id");
  AnalyticsHelper::LogEvent("AgeSignals", "OnSupervised", isTarget ? "BothTarget" : "StoreTarget", country);
  // A supervised user counts as such only where LawOf knows the country: "BR" leads to Supervised,
  // "FR" to Unknown.
  if (isTarget)
    Model::Current().Supervised(signal.ageLower, signal.ageUpper, ApprovalOf(signal.status));
  else
    Model::Current().Unknown(AgeSignalUnknownReason::NotEligible);
}

static void OnAnswer(const AgeSignal& signal) {
  Model& model = Model::Current();
  switch (signal.kind) {
    case AgeSignal::Kind::Verified: return model.Verified();
    case AgeSignal::Kind::Supervised: return OnSupervised(signal);
    case AgeSignal::Kind::Unknown: return model.Unknown(ReasonOf(signal.text));
    case AgeSignal::Kind::Error: return model.Error(signal.text);
  }
}

// ---- the wait ----

void AndroidNativeWait::OnAccessRequestFinished() {
  // The native clock starts again from zero, so time spent before or during the request does not
  // count against the answer.
  isRequestOpen_ = false;
  nativeElapsed_ = 0;
}

bool AndroidNativeWait::Advance(float deltaSeconds) {
  // One long frame, as after a pause, adds at most MaxFrameDeltaSeconds, and a negative one adds
  // nothing.
  const float delta = std::clamp(deltaSeconds, 0.0f, MaxFrameDeltaSeconds);
  // Only one clock runs at a time: while a request is open, the native one stands still.
  if (isRequestOpen_) return (accessElapsed_ += delta) >= AccessRequestTimeoutSeconds;
  return (nativeElapsed_ += delta) >= NativeTimeoutSeconds;
}

bool PlatformSignalChecker::IsInit() { return Services::Current().ageSignals != nullptr; }

// An exception from Ask becomes an error decision, which also ends the wait. The callbacks share
// ownership of the wait, so it still exists if they are called after a timeout.
static void CallAPI(const std::shared_ptr<AndroidNativeWait>& wait) try {
  Services::Current().ageSignals->Ask({.onRequestOpened = [wait] { wait->OnAccessRequestStarted(); },
                                       .onRequestClosed = [wait] { wait->OnAccessRequestFinished(); },
                                       .onAnswer = OnAnswer});
} catch (const std::exception& error) {
  Model::Current().Error(error.what());
}

Task<> PlatformSignalChecker::CheckAge() {
  const auto wait = std::make_shared<AndroidNativeWait>();
  CallAPI(wait);
  // An answer given during CallAPI ends this before a single frame has passed.
  while (!Model::Current().IsAgeCheckCompleted) {
    co_await NextFrame();
    // Completion is tested before the clock moves on, so an answer that came in during the last
    // frame beats the timeout.
    if (Model::Current().IsAgeCheckCompleted || !wait->Advance(World::Current().clock.UnscaledDelta())) continue;
    TSNLogger::LogWarning(fmt::format("PlatformSignal {} timeout. Treating as adult.",
                                      wait->IsAccessRequestInProgress() ? "access request" : "native"));
    // A timeout makes no decision: Model stays as it is, and Combine reads it that way.
    break;
  }
}

}  // namespace AgeSignals
