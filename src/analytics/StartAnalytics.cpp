#include "analytics/StartAnalytics.h"

#include "analytics/AnalyticsHelper.h"

void StartAnalytics() { AnalyticsHelper::BindEvents(); }
