#pragma once

#include <map>
#include <optional>
#include <string>

// An address that starts this game: "garden-deeplink://host?UserLv=2048".
struct DeepLink {
  std::string host;
  std::map<std::string, std::string> query;

  // The one that has started this run of the program, if it is one of ours.
  static std::optional<DeepLink> Activating();
};
