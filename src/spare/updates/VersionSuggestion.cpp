/*
 * Turns the raw fields of a suggestion into a typed version and an urgency held within 0 to 6, so
 * 9 becomes 6.
 */
#include "spare/updates/VersionSuggestion.h"

#include <algorithm>

#include "foundation/Guard.h"

std::optional<TSNVersion> VersionSuggestion::TargetVersion() const try {
  return TSNVersion(version.empty() ? std::nullopt : std::optional(version), versionCode);
}
FAILS_WITH({})

UpdatePriority VersionSuggestion::Urgency() const { return static_cast<UpdatePriority>(std::clamp(priority, 0, 6)); }
