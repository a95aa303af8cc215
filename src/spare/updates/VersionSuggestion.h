#pragma once

#include <boost/describe.hpp>
#include <optional>
#include <string>
#include <vector>

#include "utilities/Versions.h"

// A more urgent one than these has no name.
enum class UpdatePriority : int { NearlyNoNeed, Minor, Flexible, Recommended, StronglyRecommended, MustImmediately };
BOOST_DESCRIBE_ENUM(UpdatePriority, NearlyNoNeed, Minor, Flexible, Recommended, StronglyRecommended, MustImmediately)

// A newer version of the game that the studio would like players to have.
struct VersionSuggestion {
  std::string version;
  int versionCode = 0;
  int priority = 0;
  std::string message;

  // Nothing if its text names none.
  std::optional<TSNVersion> TargetVersion() const;
  UpdatePriority Urgency() const;
};
BOOST_DESCRIBE_STRUCT(VersionSuggestion, (), (version, versionCode, priority, message))

using VersionSuggestions = std::vector<VersionSuggestion>;
