#pragma once

#include <string>

#include "engine/services/CloudService.h"

// The one way to those who help players: the help desk of the device or, without one, a mail. Both are told what is
// known of the player.
class Help {
 public:
  // Before the first scene.
  static void Start();
  static void ShowHelp();
  // The address of a mail to them, whose subject tells who writes.
  static std::string MailAddress(const std::string& about, const std::string& words);

  static void SetCustomMetaData(const std::string& metaKey, std::string metaValue);
  static const engine::TextPairs& CustomMetaData();
};
