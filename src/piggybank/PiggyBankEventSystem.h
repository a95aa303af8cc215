#pragma once

#include <string>

#include "engine/data/Date.h"

// The piggy bank: each new star of a level drops coins into it, up to 1200, and from 650 on the player may buy them.
// Selling and showing it is the store's affair.
class PiggyBankEventSystem {
 public:
  static constexpr int OpenLevel = 11;  // levels won before it comes
  static constexpr int BuyableCoin = 650, FullCoin = 1200;

  static bool IsOpenEvent();
  // It was never shown; until then it gains nothing.
  static bool IsFirstOpen();
  static void SetFirstEvent();

  // ---- coins ----

  // For the stars that are new; below nothing for fewer.
  static int GetRewardCoin(int prevStarCount, int currentStarCount, bool isHardLevel);
  static void GainPiggyBankCoin(int addCoin);
  static int GetCurrentPiggyBankCoin();
  static bool IsFull() { return GetCurrentPiggyBankCoin() >= FullCoin; }
  static std::string GetPiggyBankSprite();
  // Stands in its bar where the coins can be bought: a lock until there are enough.
  static std::string GetBuyableSprite();
  static std::string GetDescription();

  // ---- offers ----

  // It has something new to say: it can be bought, it is full. A full one comes back once a day to good customers.
  static bool IsAutoShowPopup();
  // It was shown as it is now.
  static void MarkSteps();
  // To the next midnight that begins a Saturday, by the device's clock.
  static engine::TimeSpan RemainTime();
  // "2026/8/weeks3", by the device's date. Weeks begin on Sunday; the month's first may be a short one.
  static std::string GetWeeksInfo();
  // Keeps that of this start.
  static void SetWeeksFirstRun();

  // Bought: the next one begins empty.
  static void ResetPiggyBankCoin();
};
