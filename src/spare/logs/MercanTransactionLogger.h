#pragma once

#include <string>

#include "gamelog/LogHelperDataSource.h"

namespace CommonLog {

// What came to the wallet and went from it in one sale or reward: the events of one logger share an id. `where` is one
// of MercanWhere, or any other text.
class MercanTransactionLogger {
 public:
  using Status = LogHelperDataSource::Status;

  MercanTransactionLogger();

  void SendInventoryLog(Status status, const std::string& where, const std::string& itemId, int count);
  // A price that is no number is an error, and nothing is sent.
  void SendBuyLog(const std::string& where, const std::string& shopItemId, const std::string& shopItemPriceString);

 private:
  void SendLog(Status status, const std::string& where, const std::string& itemId, int count, double totalPrice,
               int totalCount);

  std::string transactionId_;
};

// The same in one line for each occasion.
class MercanLogger {
 public:
  using Status = LogHelperDataSource::Status;

  // A product was bought with money; it brings what the catalogue says.
  static void SendIapLog(const std::string& where, const std::string& shopItemId);
  static void ExchangeLog(const std::string& where, const std::string& useItemId, int useCount,
                          const std::string& earnItemId, int earnCount);
  // Earned by a video and spent at once.
  static void ExchangeLogByAd(const std::string& where, const std::string& useItemId, int useCount);
  static void InventoryLog(Status status, const std::string& where, const std::string& itemId, int count);

  // What one of an item is worth, and another name for it. Without them it is worth nothing and keeps its id.
  static void SetValue(const std::string& itemId, float value);
  static void SetAlias(const std::string& itemId, const std::string& alias);
  static std::string GetAlias(const std::string& itemId);
  static float GetTotalPrice(const std::string& itemId, int count);
};

}  // namespace CommonLog
