/*
 * Trades coins for goods in one Spend, logs the purchase and answers whether it went through.
 */
#include "store/CoinSale.h"

#include "analytics/AnalyticsHelper.h"
#include "outgame/StoreQuestions.h"
#include "player/PathProgress.h"
#include "ui/screens/Question.h"
#include "wallet/Items.h"

bool CoinSale::Buy() const {
  // With a count of zero Spend is skipped: no coins are taken and the answer is still true.
  if (count > 0 && !Spend(where, {{Item::Coins, price}}, {{itemId, count}})) {
    Ask(StoreQuestion{});
    return false;
  }
  AnalyticsHelper::LogEvent("Buy_Item", itemId, PathProgress::LastLevel() + 1);
  return true;
}
