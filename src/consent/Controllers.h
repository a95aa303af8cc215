#pragma once

#include <optional>

#include "consent/AgeCheckResult.h"
#include "foundation/Host.h"

namespace AgeSignals {

// What the law allows this player. The store is asked once, at the start; whoever offers something that may be kept
// from a minor asks here.
class Controllers {
 public:
  // Tells the result to everybody. It never fails, and is over at once when there is a result already.
  static Task<> CheckAgeAsync();
  // Nothing before the check has ended.
  static const std::optional<AgeCheckResult>& LastResult();
  static Event<const AgeCheckResult&>& OnAgeChecked();

  // As long as nothing is known, everybody is a minor of whom nothing is kept.
  static bool IsMinor();
  static bool IsRestricted(Restrictions restrictions);

  // ---- a supervised player's parents must approve of each significant change of the game ----

  static SignificantChangeStatus SignificantChange();
  static bool RequiresSignificantChangeConsent() { return SignificantChange() != SignificantChangeStatus::Ok; }
  // Whether they still have to; told when that changes.
  static Event<bool>& OnSignificantChangeConsentChanged();
  // The game now has such a change. Tells the player, once a run, if it waits for the parents.
  static void ReportChange();
  // Once a run.
  static void TellToWaitForParents(SignificantChangeStatus status);
};

}  // namespace AgeSignals
