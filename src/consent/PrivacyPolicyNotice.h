#pragma once

#include "foundation/Host.h"

// Tells those who installed the game under another privacy policy that it has changed, until they have accepted.
class PrivacyPolicyNotice {
 public:
  // The policy that this build brings.
  static constexpr const char* NoticeVersion = "2608.0.3";

  // Ends with the player's answer, or after 30 seconds: then it comes back at the next start.
  static Task<> ShowIfNeededAsync();
  static bool NeedsNotice();
};
