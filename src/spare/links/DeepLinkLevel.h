#pragma once

#include <optional>
#include <string>

#include "foundation/Host.h"

// A link that starts the game can name a level, and in which version its maker wants to see it.
struct DeepLinkLevel {
  int level = 0;
  std::string version = "current";

  // Nothing without such a link.
  static std::optional<DeepLinkLevel> Asked();
  bool IsCurrentVersion() const { return version.empty() || version == "current"; }
  // From the server of those who make levels, as JSON. Empty for the current version, and when it cannot be had, which
  // the player hears.
  Task<std::string> Load() const;
};
