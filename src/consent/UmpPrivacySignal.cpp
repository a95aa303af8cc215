/*
 * Turns the stored consent string into an opt-out state and keeps the last known one for
 * listeners. Publish changes it, and OnUsOptOutChanged hands it to those who join later.
 */
#include "consent/UmpPrivacySignal.h"

#include "engine/data/EnumName.h"
#include "foundation/Host.h"
#include "foundation/TSNLogger.h"

namespace {
struct State {
  UsOptOutState usOptOut = UsOptOutState::Unknown;
  Event<UsOptOutState> changed;
};
State& Now() { return World::Current().Own<State>(); }
}  // namespace

UsOptOutState GppUsNatReader::Read(std::string_view gppString) {
  constexpr std::string_view notSelected = "DBABL~BAAAAAAAAg", usNationalHeader = "DBABL~";
  if (gppString == OptedOutGpp) return UsOptOutState::OptedOut;
  if (gppString == NotOptedOutGpp) return UsOptOutState::NotOptedOut;
  // Only whole strings count as answers. DBABL~BAAAAAAAAg gives Unknown quietly; a different one
  // that begins with DBABL~ gives it with a warning.
  if (gppString != notSelected && gppString.starts_with(usNationalHeader))
    TSNLogger::LogWarning("GppUsNatReader :: UnknownGpp=[" + std::string(gppString) + "]");
  return UsOptOutState::Unknown;
}

UsOptOutState UmpPrivacySignal::UsOptOut() { return Now().usOptOut; }

void UmpPrivacySignal::OnUsOptOutChanged(std::function<void(UsOptOutState)> listener) {
  if (UsOptOut() != UsOptOutState::Unknown) {
    Event<UsOptOutState> first;  // a listener that fails is logged here too
    first.Add(listener);
    first(UsOptOut());
  }
  Now().changed.Add(std::move(listener));
}

void UmpPrivacySignal::Publish(UsOptOutState state) {
  // Unknown does not overwrite an answer, and the same answer is not told twice in a row.
  if (state == UsOptOutState::Unknown || state == UsOptOut()) return;
  // Stored before the call, so a listener that asks UsOptOut sees the new state.
  Now().usOptOut = state;
  TSNLogger::Log(std::string("UmpPrivacySignal :: UsOptOut = ") + engine::NameOf(state));
  Now().changed(state);
}
