/*
 * Keeps the parents' last decision and the last change in the player's preferences. Request sets
 * the decision to Pending and asks; Report replaces it with the answer and tells the listeners.
 */
#include "spare/consent/SignificantChangeConsent.h"

#include <utility>

#include "consent/Controllers.h"
#include "engine/data/EnumName.h"
#include "foundation/PlayerPrefs.h"

namespace AgeSignals {

static const IntPlayerPrefs decision("AgeSignals.SignificantChange.Decision");
static const StringPlayerPrefs lastChange("AgeSignals.SignificantChange.Id");

SignificantChangeStatus SignificantChangeConsent::Current() const {
  const auto stored = static_cast<SignificantChangeStatus>(decision.Get());
  // A stored number that names no status counts as Ok.
  return engine::NameOf(stored).empty() ? SignificantChangeStatus::Ok : stored;
}

void SignificantChangeConsent::SetCurrent(SignificantChangeStatus status) {
  const bool required = RequiresConsent();
  decision.Set(static_cast<int>(status));
  // Pending to Denied raises nothing, since both require consent.
  if (RequiresConsent() != required) OnRequiresChanged(!required);
}

void SignificantChangeConsent::Request(const std::string& changeId, const std::string& updateDescription) {
  if (changeId == lastChange.Get() && !RequiresConsent()) return;
  // Must be read before Pending is set, which would make it true each time.
  isNoticeDue_ = RequiresConsent();
  lastChange.Set(changeId);
  SetCurrent(SignificantChangeStatus::Pending);
  if (ask) ask(changeId, updateDescription);
}

void SignificantChangeConsent::Report(bool approved) {
  // From Ok, a request and a refusal give no notice; from Denied, they do.
  const bool isNoticeDue = std::exchange(isNoticeDue_, false) || !RequiresConsent();
  SetCurrent(approved ? SignificantChangeStatus::Ok : SignificantChangeStatus::Denied);
  OnResponseReceived(Current());
  if (isNoticeDue && RequiresConsent()) Controllers::TellToWaitForParents(Current());
}

}  // namespace AgeSignals
