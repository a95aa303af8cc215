#include "analytics/AnalyticsHelper.h"

bool AnalyticsHelper::LogEvent(const std::string& name, const std::vector<std::string>& values) {
  senders(name, values);
  return true;
}
