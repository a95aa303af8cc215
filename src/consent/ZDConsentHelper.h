#pragma once

#include "foundation/Host.h"

// Asks what the law wants asked, one question at a time. The screen is locked meanwhile. No question can keep the game
// from starting: what fails is logged and counts as no answer, and comes back at the next start.
class ZDConsentHelper {
 public:
  // ---- at the start, in this order ----

  // The terms, in the system's own alert, until the player has agreed.
  static Task<> BeginAsyncWithSystemAlert();
  // Advertisements that go by what the player does, where the region asks.
  static Task<> BeginCmpAsync();
  // Whether other programs may be told who plays. No system that the game runs on asks that.
  static Task<> BeginATTAsync();

  // All of that, with the terms in a window of the game's own.
  static Task<> BeginAllAsync(bool skipATT = false);
  static Task<> BeginAsync();

  // ---- from the settings ----

  static Task<> ShowOptOutAdsSettingAsync();

  // The player has refused such advertisements.
  static bool IsGdprRejected();
};
