/*
 * Keeps whether the player has paid, since when and how much, in preferences and user properties.
 * Count in Mercan.cpp calls SetIsRich and CountPayment for a real payment; the queries answer from
 * what is stored.
 */
#include "analytics/AnalyticsHelper.h"
#include "engine/data/Preferences.h"
#include "engine/data/Text.h"
#include "engine/device/Device.h"
#include "platform/Platform.h"
#include "platform/Profile.h"
#include "store/purchase/Mercan.h"
#include "time/ServerTime.h"
#include "wallet/ShopItem.h"
#include "wallet/Wallet.h"

using engine::Date;
using engine::Preferences;

static constexpr const char* firstPaymentKey = "com.dovozozadov.store.firstRichDateTime";
static std::string RichKey() { return engine::Device::Current().facts.programId + ".isRich"; }

// Asking can write: owning a non-consumable is saved as "yes", but without a date. Profile's whale
// flag counts without being saved.
bool Mercan::IsRich() {
  if (Preferences::GetText(RichKey()) == "yes" || Profile::IsIapWhale()) return true;
  if (!Wallet::hasNonConsumable()) return false;
  Preferences::SetText(RichKey(), "yes");
  return true;
}

void Mercan::SetIsRich(bool isRich) {
  // Tested before the flag is written below, otherwise the date would never be set; a repeated
  // "yes" keeps the old date.
  if (isRich && Preferences::GetText(RichKey()) != "yes")
    Preferences::SetText(firstPaymentKey, std::to_string(Date::UtcNow().ticks));
  Preferences::SetText(RichKey(), isRich ? "yes" : "no");
}

std::optional<Date> Mercan::FirstRichDateTime() {
  const auto ticks = engine::ParseLong(Preferences::GetText(firstPaymentKey));
  return ticks ? std::optional(Date(*ticks)) : std::nullopt;
}

bool Mercan::IsRichOver24Hours() {
  const auto first = FirstRichDateTime();
  // A rich player without a date, such as one known by what he owns, counts as past the day.
  return IsRich() && (!first || first->AddDays(1) <= Date::UtcNow());
}

// Whole dollars; half ones to the even side.
void Mercan::CountPayment(const ShopItem& product) {
  const double price = engine::ParseNumber(product.price).value_or(0);
  // 4.99 counts as 5 and 2.50 as 2; a price that is no number counts as 0.
  const int amount = static_cast<int>(engine::RoundToEven(static_cast<float>(price)));
  AnalyticsHelper::RaiseUserProperty(Platform::TotalPurchaseCount, "total_purchase_count", 1);
  AnalyticsHelper::RaiseUserProperty(Platform::TotalPurchaseAmount, "total_purchase_amount", amount);
  AnalyticsHelper::RaiseUserProperty(Platform::LTV, "ltv", static_cast<float>(amount));
}

int Mercan::DaysSinceLastPurchase() {
  const int last = Preferences::GetInt("iLastIapPurchaseTime");
  if (last == 0) return 0;
  const Date today = ServerTime::LocalNow().Midnight();
  // Midnights are compared, so from 23:50 to 00:10 is already 1 day.
  return (today - Date::FromUnixSeconds(last).ToLocal().Midnight()).Days();
}
