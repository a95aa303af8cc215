/*
 * Holds requests back until consent allows them and an age result exists, then starts the ad
 * network. What arrives before that waits in a queue, which is emptied when the network has
 * started or when consent turns out to be gone.
 */
#include "ads/AdMediation.h"

#include "consent/Controllers.h"
#include "engine/services/Services.h"
#include "foundation/TSNLogger.h"
#include "platform/Platform.h"

using AgeSignals::Controllers;
using engine::Services;

namespace promotion {

static bool MayRequest() { return Services::Current().consent->MayRequestAds(); }

bool AdMediation::TryInitialize() {
  if (!MayRequest()) {
    TSNLogger::LogWarning("[CMP] ads are not started: the player has not answered yet");
    return false;
  }
  if (state_ == State::Idle) InitializeAsync().Forget();
  return true;
}

Task<> AdMediation::InitializeAsync() {
  state_ = State::Starting;
  if (!Controllers::LastResult()) co_await Until([] { return Controllers::LastResult().has_value(); });
  engine::AdService& ads = *Services::Current().ads;
  if (Controllers::IsRestricted(AgeSignals::Restrictions::TargetedAds)) ads.SetChildDirected();
  // Consent may have been withdrawn meanwhile.
  if (!MayRequest()) {
    // Idle again before the queue is answered, so that a later TryInitialize can start over.
    state_ = State::Idle;
    co_return Answer();
  }
  ads.Start([this] {
    state_ = State::Started;
    Answer();
  });
}

void AdMediation::Answer() {
  // The queue is taken out first: whatever a callback adds goes into a fresh one, not into the one
  // being walked through.
  for (const auto& waiting : std::exchange(waiting_, {})) Platform::SafeCallback(waiting);
}

void AdMediation::DoWithInitSafety(std::function<void()> action, std::function<void()> onRefused) {
  if (!TryInitialize()) return onRefused();
  if (state_ == State::Started) return action();
  // Consent is asked for when the queue is answered, not now, so an entry may still end in
  // onRefused.
  waiting_.push_back([=] { MayRequest() ? action() : onRefused(); });
}

engine::AdRequest AdMediation::Request(engine::AdKind kind, const std::string& unit) {
  const bool mayTarget = !Controllers::IsRestricted(AgeSignals::Restrictions::TargetedAds),
             isAgreed = !Platform::IsNeedTargetingAdsAgree() || Platform::IsTargetingAdsAgreed();
  return {.kind = kind, .unit = unit, .personalized = mayTarget && isAgreed};
}

}  // namespace promotion
