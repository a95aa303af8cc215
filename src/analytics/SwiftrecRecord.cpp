/*
 * Collects the state of player, program and device into pairs when a record is made, so what
 * changes while it waits for its turn does not alter it. Address then corrects the time and joins
 * the pairs to the log's address. The two are tied by position: the constructor must add "logdate"
 * as the second pair, because Address replaces that one by its index.
 */
#include "analytics/SwiftrecRecord.h"

#include <algorithm>
#include <stdexcept>

#include "analytics/AnalyticsHelper.h"
#include "analytics/AnalyticsUtils.h"
#include "analytics/Constants.h"
#include "engine/data/Codecs.h"
#include "engine/data/Text.h"
#include "engine/device/Device.h"
#include "engine/services/Services.h"
#include "platform/ApplicationUtil.h"
#include "platform/NativeInterface.h"
#include "platform/Platform.h"
#include "platform/Profile.h"
#include "time/ServerTime.h"

using engine::Date;
using engine::NumberText;
using engine::UrlEscape;

namespace analytics {

static std::string DateText(Date date) { return UrlEscape(date.Text("yyyy-MM-dd HH:mm:ss") + " GMT"); }
// Capitalised, unlike the words that SwiftrecLight sends.
static std::string TruthText(bool truth) { return truth ? "True" : "False"; }

SwiftrecRecord::SwiftrecRecord(const std::string& eventName, const engine::TextPairs& parameters)
    : id(engine::NewGuid()), time(Date::UtcNow()), eventName(eventName) {
  const engine::DeviceFacts& device = engine::Device::Current().facts;
  // 27 is the number of fixed pairs added below. Another number would cost at most a reallocation
  // or some memory.
  log.reserve(27 + parameters.size());
  const auto add = [this](const char* key, std::string value) { log.emplace_back(key, std::move(value)); };
  // SwiftrecDispatcher::Send looks for "event=devicetoken&" in the finished address to keep it out
  // of the log, so this key must keep its name.
  add("event", eventName);
  add("logdate", DateText(time));
  add("a", PlatformContext::AppID());
  add("b", UrlEscape(NativeInterface::GetBundleIdentifier()));
  add(Constants::VID, UrlEscape(Profile::VID()));
  add(Constants::V, UrlEscape(Profile::CurrentVersion()));
  add("dv", UrlEscape(Profile::CurrentVersion() + Profile::Prefix()));
  add("o", UrlEscape(device.system));
  add("d", UrlEscape(device.model));
  add(Constants::IT, Profile::InstallTimeStr());
  add(Constants::IV, UrlEscape(Profile::InstallVersion() + Profile::InstallPrefix()));
  add("vantor_id", UrlEscape(AnalyticsHelper::GetUserProperty("VantorId")));
  add("tpc", std::to_string(Platform::TotalPurchaseCount.Get()));
  add("tpa", std::to_string(Platform::TotalPurchaseAmount.Get()));
  add("ltv", NumberText(Platform::LTV.Get()));
  add("iaa_revenue", NumberText(Platform::IAARevenue.Get()));
  add("iaa_reward_revenue", NumberText(Platform::IAARewardRevenue.Get()));
  add("iaa_reward_imp", std::to_string(Platform::IAARewardImp.Get()));
  add("af_id", UrlEscape(engine::Services::Current().attribution->UserId()));
  add("c", UrlEscape(Profile::Campaign.Get()));
  add("af_siteid", UrlEscape(Profile::AFSiteID.Get()));
  add("media_source", UrlEscape(Profile::MediaSource.Get()));
  add("af_keywords", UrlEscape(Profile::AFKeywords.Get()));
  add(Constants::AGREED_AD_TARGETING, TruthText(Platform::IsTargetingAdsAgreed()));
  add(Constants::AGREED_TOS, TruthText(Platform::IsTOSAgreed()));
  add("log_guid", id);
  add("platform", ApplicationUtil::IsRuntimeAndroid() ? "ANDROID" : "LINUX");
  for (const auto& [key, value] : parameters) {
    // Looks through the parameters added so far as well, so a name given twice throws on its
    // second use, just as a fixed key does.
    if (std::ranges::find(log, key, &engine::TextPairs::value_type::first) != log.end())
      throw std::invalid_argument("the event log knows " + key + " as something else");
    log.emplace_back(key, UrlEscape(value));
  }
}

std::string SwiftrecRecord::Address(const std::string& logUrl) {
  // If the device says 12:00:05 while the server says 12:02:05, the server is two minutes ahead,
  // and a record made at 12:00:00 is written as 12:02:00. The sum starts from `time` and not from
  // the text in the log, so a second call does not add the difference twice.
  const engine::TimeSpan ahead = ServerTime::Instance().GetServerTime(true) - Date::UtcNow();
  log.at(1).second = DateText(time + ahead);
  return AnalyticsUtils::AddDict2Uri(logUrl, log);
}

}  // namespace analytics
