#pragma once

#include <string>

struct LogHelperDataSource {
  enum class Status : int { Use = 0 };
  enum class Where : int { ReadyBooster = 9 };
};

// The events that have a form of their own.
class LogHelper {
 public:
  static std::string GetTransactionId();
  // Something of the wallet was earned or used.
  static void CustomMercanLog(const std::string& transactionId, LogHelperDataSource::Status status,
                              LogHelperDataSource::Where where, const std::string& itemName, float count,
                              int retryCount);
};
