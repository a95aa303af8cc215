/*
 * Writes the sight of an offer twice, as a readable log line and as an analytics event, with the
 * same details in the same order.
 */
#include "spare/logs/TimeAttackManager.h"

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Text.h"
#include "foundation/TSNLogger.h"

void TimeAttackManager::WriteImpressionLog(const std::string& bundleName, const std::string& eventName,
                                           engine::TimeSpan remainTime, const std::string& referrer) {
  // The kind is fixed here, and callers cannot choose another.
  const std::string kind = "Normal", seconds = engine::NumberText(remainTime.TotalSeconds());
  TSNLogger::Log(eventName + " ::: " + bundleName + "/" + kind + "/" + seconds + "/" + referrer);
  AnalyticsHelper::LogEvent(eventName, bundleName, kind, seconds, referrer);
}
