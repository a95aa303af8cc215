/*
 * Filters events against a fixed list of names and turns their parameters into values for the
 * cloud service. An event off the list is dropped without a log line; the named values of one on
 * it go through ValueOf. Events and user properties alike are then handed to FirebaseInitializer,
 * not straight to the service.
 */
#include "analytics/AnalyticsFirebaseSender.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "analytics/AnalyticsUtils.h"
#include "engine/data/Text.h"
#include "engine/services/Services.h"
#include "foundation/TSNLogger.h"
#include "platform/FirebaseInitializer.h"

namespace analytics {

// The service takes only so many kinds of events; the rest of them stay in the studio's own log.
static constexpr std::array<std::string_view, 54> recommendedEvents{
    // counters
    "AEO_SKAN", "AEO_PTIME", "AEO_SESS", "AEO_LEVEL", "AEO_CONT", "AEO_INADS", "AEO_RVADS", "AEO_PURCHASE", "AEO_GETC",
    "AEO_USEC", "AEO_USE_ITEM",
    // on the first day
    "AEO_PTIME_CV30", "AEO_SESS_CV30", "AEO_LEVEL_CV30", "AEO_CONT_CV30", "AEO_INADS_CV30", "AEO_RVADS_CV30",
    "AEO_PURCHASE_CV30", "AEO_GETC_CV30", "AEO_USEC_CV30",
    // thresholds
    "AEO_LEVEL_10", "AEO_LEVEL_30", "AEO_LEVEL_50", "AEO_LEVEL_100", "AEO_PTIME_10", "AEO_PTIME_40", "AEO_PTIME_60",
    "AEO_RVADS_1", "AEO_RVADS_3", "AEO_RVADS_5", "AEO_CONT_1", "AEO_CONT_3", "AEO_CONT_5", "AEO_USE_ITEM_5",
    "AEO_USE_ITEM_10", "AEO_USE_ITEM_15",
    // the service's own
    "ad_impression", "earn_virtual_currency", "join_group", "login", "purchase", "refund", "search", "select_content",
    "share", "sign_up", "spend_virtual_currency", "tutorial_begin", "tutorial_complete", "level_end", "level_start",
    "level_up", "post_score", "unlock_achievement"};

static constexpr int longestText = 100;

// Numbers with a fraction stay numbers, all else goes out as text.
static engine::EventValue ValueOf(const std::string& eventName, const std::string& key, const engine::Json& value) {
  // 0.5 leaves as a number, 3 as text.
  if (value.IsNumber() && !value.IsInteger()) return value.AsNumber();
  const std::string text = value.AsText();
  // Measured in UTF-16 units: 100 pass quietly, 101 bring the warning, which quotes the first 10.
  // The event is still sent, with the value shortened below.
  if (engine::Utf16Length(text) > longestText)
    TSNLogger::LogWarning(fmt::format("String parameter values can be up to {} characters long.: ({}, {}, {})",
                                      longestText, eventName, key, engine::CutUtf16(text, 0, 10)));
  return AnalyticsUtils::TruncateText(text, longestText, "___");
}

void AnalyticsFirebaseSender::SendLog(const std::string& eventName, EventParameters parameters, ANALYTICS_TYPE) {
  // The list has exactly as many names as its declared size. A new name needs the size raised too;
  // a size too large would leave empty entries, which an empty event name would match.
  if (std::ranges::find(recommendedEvents, eventName) == recommendedEvents.end()) return;
  engine::EventValues values;
  for (const auto& [key, value] : parameters.data.dict) values.emplace_back(key, ValueOf(eventName, key, value));
  // Captured by copy, so the call doesn't depend on this method's locals if it runs after the
  // return.
  FirebaseInitializer::InvokeWithInitSafety(
      [eventName, values] { engine::Services::Current().cloud->LogEvent(eventName, values); });
}

void AnalyticsFirebaseSender::OnSetUserProperty(const std::string& key, const std::string& value) {
  FirebaseInitializer::SetUserPropertyWithInitSafety(key, value);
}

}  // namespace analytics
