/*
 * Turns purchases, exchanges and rewards into analytics records. Each MercanLogger occasion makes
 * one MercanTransactionLogger and passes its lines through it, so that they share a transaction
 * id. What is sent goes out through SendLog, which builds the record. Prices and aliases are
 * looked up at that moment in tables held by the current World, so SetValue and SetAlias must come
 * before the lines that need them.
 */
#include "spare/logs/MercanTransactionLogger.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Codecs.h"
#include "engine/data/EnumName.h"
#include "engine/data/Text.h"
#include "foundation/PlayerPrefs.h"
#include "foundation/TSNLogger.h"
#include "gamelog/LogRecords.h"
#include "gamelog/MercanStage.h"
#include "wallet/MercanScriptable.h"
#include "wallet/Wallet.h"

namespace CommonLog {

namespace {

struct Tables {
  std::map<std::string, float> values;
  std::map<std::string, std::string> aliases;
};
Tables& Now() { return World::Current().Own<Tables>(); }

// Kept in the preferences, so the number of purchases goes on from one run of the program to the
// next. SendIapLog raises it and SendLog only reads it.
const IntPlayerPrefs purchasingCount("MERCANLOG.V9");

}  // namespace

MercanTransactionLogger::MercanTransactionLogger() : transactionId_(engine::NewGuid()) {}

void MercanTransactionLogger::SendInventoryLog(Status status, const std::string& where, const std::string& itemId,
                                               int count) {
  // The balance is what the wallet holds at this moment, so it matters whether a caller logs
  // before or after it changes the wallet.
  SendLog(status, where, itemId, count, MercanLogger::GetTotalPrice(itemId, count), Wallet::GetItemCount(itemId));
}

void MercanTransactionLogger::SendBuyLog(const std::string& where, const std::string& shopItemId,
                                         const std::string& shopItemPriceString) {
  // The sale itself is one product with a balance of 0, since the wallet is not asked about it.
  if (const auto price = engine::ParseNumber(shopItemPriceString))
    SendLog(Status::Buy, where, shopItemId, 1, *price, 0);
  else
    TSNLogger::LogError(
        fmt::format("Cannot Parse shopItemPriceString: {}, {}, {}", where, shopItemId, shopItemPriceString));
}

void MercanTransactionLogger::SendLog(Status status, const std::string& where, const std::string& itemId, int count,
                                      double totalPrice, int totalCount) {
  // Only a sale and what it brings carry the purchase number. Other statuses, such as Use and
  // Earn, send 0.
  const bool isPurchase = status == Status::Buy || status == Status::Earn_iap;
  AnalyticsHelper::LogEvent(MercanRecord{.transactionId = transactionId_,
                                         .status = engine::NameOf(status),
                                         .where = engine::LowerCase(where),
                                         .level = MercanStage::StageName(),
                                         .item = MercanLogger::GetAlias(itemId),
                                         .count = std::to_string(count),
                                         .price = engine::NumberText(totalPrice, "F2"),
                                         .balance = std::to_string(std::max(totalCount, 0)),
                                         .purchaseCount = std::to_string(isPurchase ? purchasingCount.Get() : 0)});
}

// ---- occasions ----

void MercanLogger::SendIapLog(const std::string& where, const std::string& shopItemId) {
  const ShopItem* product = MercanScriptable::Instance().GetShopItemByID(shopItemId);
  // An unknown product leaves the counter as it was and sends nothing.
  if (!product) return;
  // Raised before anything is sent, so that the sale and its rewards carry the number of this
  // purchase: with 2 stored before, they all say 3. It stays raised if the price turns out to be
  // no number, and the rewards are still sent then.
  purchasingCount.Set(purchasingCount.Get() + 1);
  MercanTransactionLogger logger;
  logger.SendBuyLog(where, product->id, product->price);
  for (const auto& [itemId, count] : product->rewards) logger.SendInventoryLog(Status::Earn_iap, where, itemId, count);
}

void MercanLogger::ExchangeLog(const std::string& where, const std::string& useItemId, int useCount,
                               const std::string& earnItemId, int earnCount) {
  MercanTransactionLogger logger;
  logger.SendInventoryLog(Status::Use, where, useItemId, useCount);
  logger.SendInventoryLog(Status::Earn, where, earnItemId, earnCount);
}

void MercanLogger::ExchangeLogByAd(const std::string& where, const std::string& useItemId, int useCount) {
  MercanTransactionLogger logger;
  // Both lines name the same item and count. The wallet is not touched between them, so the
  // earning and the spending show the same balance.
  logger.SendInventoryLog(Status::Earn_ad, where, useItemId, useCount);
  logger.SendInventoryLog(Status::Use, where, useItemId, useCount);
}

void MercanLogger::InventoryLog(Status status, const std::string& where, const std::string& itemId, int count) {
  MercanTransactionLogger().SendInventoryLog(status, where, itemId, count);
}

// ---- what items are worth, and what they are called ----

void MercanLogger::SetValue(const std::string& itemId, float value) { Now().values[itemId] = value; }
void MercanLogger::SetAlias(const std::string& itemId, const std::string& alias) { Now().aliases[itemId] = alias; }

std::string MercanLogger::GetAlias(const std::string& itemId) {
  const auto alias = Now().aliases.find(itemId);
  return alias == Now().aliases.end() ? itemId : alias->second;
}

float MercanLogger::GetTotalPrice(const std::string& itemId, int count) {
  const auto value = Now().values.find(itemId);
  // The value is for one piece: at 0.5 each, 3 pieces give 1.5.
  return value == Now().values.end() ? 0 : value->second * static_cast<float>(count);
}

}  // namespace CommonLog
