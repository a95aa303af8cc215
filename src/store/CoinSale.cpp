#include "store/CoinSale.h"

#include <boost/describe.hpp>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/EnumName.h"
#include "gamelog/LogHelper.h"
#include "outgame/StoreQuestions.h"
#include "puzzle/level/Root.h"
#include "ui/screens/Question.h"
#include "wallet/Wallet.h"

using Log = LogHelperDataSource;

bool CoinSale::Buy() const {
  static constexpr const char* coins = "lumicoin";
  if (Wallet::GetItemCount(coins) < price) {
    Ask(StoreQuestion{});
    return false;
  }
  if (count > 0) {
    const std::string source = engine::NameOf(where), transaction = LogHelper::GetTransactionId();
    Wallet::Gain(itemId, count, source);
    LogHelper::CustomMercanLog(transaction, Log::Status::Earn, where, itemId, static_cast<float>(count));
    Wallet::Use(coins, price, source);
    LogHelper::CustomMercanLog(transaction, Log::Status::Use, where, coins, static_cast<float>(price));
  }
  AnalyticsHelper::LogEvent("Buy_Item", itemId, Root::Data().LastLevel() + 1);
  return true;
}
