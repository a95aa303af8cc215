/*
 * Starts the cloud service after the platform has raised its own event, and holds back what is
 * asked of it until the outcome is known. Init hangs the start on that event, the service hands
 * its outcome to Finish, and Finish settles consent before it lets the waiting calls go. Run
 * decides by two flags, kept in the current World, whether a call is made, kept or dropped.
 */
#include "platform/FirebaseInitializer.h"

#include <utility>
#include <vector>

#include "engine/data/Preferences.h"
#include "engine/services/Services.h"
#include "foundation/Host.h"
#include "platform/Platform.h"
#include "platform/Profile.h"
#include "platform/TaskManager.h"

namespace platform {

namespace {

struct State {
  bool isFinished = false, isAvailable = false;
  Event<> properties, finished;
};
State& Now() { return World::Current().Own<State>(); }

// Where the law asks for consent, only what was agreed to is collected. The phone's side of the service reads the
// preference before the game runs.
void Allow(bool isAgreed) {
  if (Platform::IsNeedTargetingAdsAgree()) engine::Services::Current().cloud->SetCollectionEnabled(isAgreed);
  engine::Preferences::SetInt("firebase_early_init_allowed", isAgreed);
}

void BeginToCollect() {
  const bool needsConsent = Platform::IsNeedTargetingAdsAgree();
  engine::Services::Current().cloud->SetUserId(Profile::VID());
  // With the country "KR" no consent is needed and collection is allowed at once; with "DE" it
  // depends on the stored answer to the terms.
  Allow(!needsConsent || Platform::IsTOSAgreed());
  if (needsConsent) Platform::OnChangeConsentAgree().Add([](Platform::CONSENT, bool isAgreed) { Allow(isAgreed); });
}

void Finish(bool isAvailable) {
  // Set before the waiting calls run: one that asks for more then gets it at once through Run, and
  // does not join a list that is about to be cleared.
  Now().isFinished = true;
  Now().isAvailable = isAvailable;
  if (isAvailable) BeginToCollect();
  if (isAvailable) Now().properties(), Now().finished();
  Now().properties.Clear();
  Now().finished.Clear();
}

// Now, later or never.
void Run(Event<>& waiting, std::function<void()> action) {
  if (!Now().isFinished)
    waiting.Add(std::move(action));
  else if (Now().isAvailable)
    action();
}

}  // namespace

void FirebaseInitializer::Init() {
  Platform::InitBAAS().Add(
      [] { TaskManager::DoNextFrame([] { engine::Services::Current().cloud->Start(Finish); }, 5); });
}

bool FirebaseInitializer::FinishedCheckFirebase() { return Now().isFinished; }
bool FirebaseInitializer::CheckAndFixedFirebase() { return Now().isAvailable; }

void FirebaseInitializer::InvokeWithInitSafety(std::function<void()> action) { Run(Now().finished, std::move(action)); }

void FirebaseInitializer::SetUserPropertyWithInitSafety(const std::string& key, const std::string& value) {
  // Key and value are copied, because the caller's texts may be gone when this runs.
  Run(Now().properties, [=] { engine::Services::Current().cloud->SetUserProperty(key, value); });
}

}  // namespace platform
