/*
 * Keeps the piggy bank's coins and flags in the user record, and derives from them the sprites,
 * the texts and whether the popup should come up by itself. MarkSteps has to follow a showing, or
 * IsAutoShowPopup goes on saying yes. ResetPiggyBankCoin clears the coins and both steps together,
 * so the next filling is announced afresh. The day of the last reminder and the week's text live
 * in Preferences instead.
 */
#include "piggybank/PiggyBankEventSystem.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "engine/data/Preferences.h"
#include "player/PathProgress.h"
#include "player/Root.h"
#include "session/Director.h"
#include "session/RewardSources.h"
#include "time/ServerTime.h"

using engine::Date;
using engine::Preferences;

static constexpr const char* lastReminderKey = "PiggyBankFullChargePopupShowDate";

static const Data::UserRecord& User() { return Root::Data().userdata.record(); }

bool PiggyBankEventSystem::IsOpenEvent() { return PathProgress::LastLevel() >= OpenLevel; }
// The record's flag turns true once SetFirstEvent has run, hence the negation.
bool PiggyBankEventSystem::IsFirstOpen() { return !User().isFirstPiggyBankEvent; }
void PiggyBankEventSystem::SetFirstEvent() { Root::Data().userdata.Change()->isFirstPiggyBankEvent = true; }

// ---- coins ----

static int CoinsFor(int starCount, bool isHardLevel) {
  // Totals for a star count, not the price of each further star.
  static constexpr std::array normal{0, 10, 30, 50}, hard{0, 20, 45, 70};
  return (isHardLevel ? hard : normal)[static_cast<std::size_t>(std::clamp(starCount, 0, 3))];
}

int PiggyBankEventSystem::GetRewardCoin(int prevStarCount, int currentStarCount, bool isHardLevel) {
  // From 1 to 3 stars on a hard level gives 70 - 20 = 50. Fewer stars give a negative number,
  // which GainPiggyBankCoin counts as 0.
  return CoinsFor(currentStarCount, isHardLevel) - CoinsFor(prevStarCount, isHardLevel);
}

void PiggyBankEventSystem::GainPiggyBankCoin(int addCoin) {
  // Limiting the gain before the sum keeps the sum from overflowing; the outer limit keeps the
  // bank at FullCoin. With 1190 inside, a gain of 30 gives 1200.
  Root::Data().userdata.Change()->piggyBankCoin =
      std::min(GetCurrentPiggyBankCoin() + std::clamp(addCoin, 0, FullCoin), FullCoin);
}

// A record above FullCoin still reads as FullCoin, so the bars that divide by it stay at 1 or
// below.
int PiggyBankEventSystem::GetCurrentPiggyBankCoin() { return std::min(User().piggyBankCoin, FullCoin); }

std::string PiggyBankEventSystem::GetPiggyBankSprite() {
  if (IsFull()) return "img_piggy_full";
  return GetCurrentPiggyBankCoin() >= BuyableCoin ? "img_piggy_02" : "img_piggy_01";
}

std::string PiggyBankEventSystem::GetBuyableSprite() {
  return GetCurrentPiggyBankCoin() >= BuyableCoin ? "icon_check" : "icon_lock";
}

std::string PiggyBankEventSystem::GetDescription() {
  if (IsFull()) return "The Piggy bank is full!\nGet all the coins you have collected!";
  if (GetCurrentPiggyBankCoin() >= BuyableCoin)
    return "Great job! Buy the Piggy bank now,\nor you can keep collecting coins!";
  // Repeats BuyableCoin in words, so the two change together.
  return "Clear levels and collect coins in the Piggy bank.\nCollect 650 or more coins to buy it!";
}

// ---- offers ----

// In the day's second run of the program.
static bool IsReminderDue() {
  // A yes stores the day, so asking again on that day gives no. Ask only when the popup will
  // really follow.
  const std::string today = ServerTime::LocalNow().Text("yyyyMMdd");
  if (!PiggyBankEventSystem::IsFull() || Director::Instance().TodaySessionCount != 2 ||
      Preferences::GetText(lastReminderKey) == today || !RewardSources::Current().isGoodCustomer())
    return false;
  Preferences::SetText(lastReminderKey, today);
  return true;
}

bool PiggyBankEventSystem::IsAutoShowPopup() {
  const int coins = GetCurrentPiggyBankCoin();
  // Each threshold calls once per filling. A jump from 600 to 1200 needs one showing, as MarkSteps
  // then sets both flags. The reminder comes last because asking uses it up.
  if (coins >= BuyableCoin && !User().isPiggyBankRewardStep1) return true;
  if (coins >= FullCoin && !User().isPiggyBankRewardStep2) return true;
  return IsReminderDue();
}

void PiggyBankEventSystem::MarkSteps() {
  const auto user = Root::Data().userdata.Change();
  // Flags are only raised here, never lowered; that is left to ResetPiggyBankCoin.
  user->isPiggyBankRewardStep1 |= GetCurrentPiggyBankCoin() >= BuyableCoin;
  user->isPiggyBankRewardStep2 |= IsFull();
}

engine::TimeSpan PiggyBankEventSystem::RemainTime() {
  constexpr int saturday = 6, week = 7;
  const Date now = Date::Now();
  const int days = saturday - now.DayOfWeek();
  // A Wednesday is 3, so 3 days are added. On a Saturday the difference is 0 and a whole week is
  // added, which keeps the result above zero.
  return now.Midnight().AddDays(days > 0 ? days : week) - now;
}

std::string PiggyBankEventSystem::GetWeeksInfo() {
  constexpr int week = 7;
  const Date today = Date::Today();
  // If the 1st is a Saturday, 6 days of its week lie before it: day 1 gives (1 + 6 + 6) / 7 = 1,
  // and day 2 gives 14 / 7 = 2.
  const int daysBefore = today.AddDays(1 - today.Day()).DayOfWeek();  // of the month's first week
  return fmt::format("{}/{}/weeks{}", today.Year(), today.Month(), (today.Day() + daysBefore + week - 1) / week);
}

void PiggyBankEventSystem::SetWeeksFirstRun() { Preferences::SetText("PiggyBankEventWeeks", GetWeeksInfo()); }

void PiggyBankEventSystem::ResetPiggyBankCoin() {
  const auto user = Root::Data().userdata.Change();
  user->piggyBankCoin = 0;
  user->isPiggyBankRewardStep1 = user->isPiggyBankRewardStep2 = false;
}
