#include "gamelog/LogHelper.h"

#include <fmt/format.h>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Codecs.h"

std::string LogHelper::GetTransactionId() { return engine::NewGuid(); }

void LogHelper::CustomMercanLog(const std::string& transactionId, LogHelperDataSource::Status status,
                                LogHelperDataSource::Where where, const std::string& itemName, float count,
                                int retryCount) {
  AnalyticsHelper::LogEvent(
      "Mercan", {transactionId, std::to_string(static_cast<int>(status)), std::to_string(static_cast<int>(where)),
                 itemName, fmt::format("{}", count), std::to_string(retryCount)});
}
