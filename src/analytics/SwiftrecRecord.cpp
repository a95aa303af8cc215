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
#include "net/ServerTime.h"
#include "platform/ApplicationUtil.h"
#include "platform/NativeInterface.h"
#include "platform/Platform.h"
#include "platform/Profile.h"

using engine::Date;
using engine::NumberText;
using engine::UrlEscape;

namespace analytics {

static std::string DateText(Date date) { return UrlEscape(date.Text("yyyy-MM-dd HH:mm:ss") + " GMT"); }
static std::string TruthText(bool truth) { return truth ? "True" : "False"; }

SwiftrecRecord::SwiftrecRecord(const std::string& eventName, const engine::TextPairs& parameters)
    : id(engine::NewGuid()), time(Date::UtcNow()), eventName(eventName) {
  const engine::DeviceFacts& device = engine::Device::Current().facts;
  log = {
      {"event", eventName},
      {"logdate", DateText(time)},
      {"a", PlatformContext::AppID()},
      {"b", UrlEscape(NativeInterface::GetBundleIdentifier())},
      {Constants::VID, UrlEscape(Profile::VID())},
      {Constants::V, UrlEscape(Profile::CurrentVersion())},
      {"dv", UrlEscape(Profile::CurrentVersion() + Profile::Prefix())},
      {"o", UrlEscape(device.system)},
      {"d", UrlEscape(device.model)},
      {Constants::IT, Profile::InstallTimeStr()},
      {Constants::IV, UrlEscape(Profile::InstallVersion() + Profile::InstallPrefix())},
      {"vantor_id", UrlEscape(AnalyticsHelper::GetUserProperty("VantorId"))},
      {"tpc", std::to_string(Platform::TotalPurchaseCount.Get())},
      {"tpa", std::to_string(Platform::TotalPurchaseAmount.Get())},
      {"ltv", NumberText(Platform::LTV.Get())},
      {"iaa_revenue", NumberText(Platform::IAARevenue.Get())},
      {"iaa_reward_revenue", NumberText(Platform::IAARewardRevenue.Get())},
      {"iaa_reward_imp", std::to_string(Platform::IAARewardImp.Get())},
      {"af_id", UrlEscape(engine::Services::Current().attribution->UserId())},
      {"c", UrlEscape(Profile::Campaign.Get())},
      {"af_siteid", UrlEscape(Profile::AFSiteID.Get())},
      {"media_source", UrlEscape(Profile::MediaSource.Get())},
      {"af_keywords", UrlEscape(Profile::AFKeywords.Get())},
      {Constants::AGREED_AD_TARGETING, TruthText(Platform::IsTargetingAdsAgreed())},
      {Constants::AGREED_TOS, TruthText(Platform::IsTOSAgreed())},
      {"log_guid", id},
      {"platform", ApplicationUtil::IsRuntimeAndroid() ? "ANDROID" : "LINUX"},
  };
  for (const auto& [key, value] : parameters) {
    if (std::ranges::find(log, key, &engine::TextPairs::value_type::first) != log.end())
      throw std::invalid_argument("the event log knows " + key + " as something else");
    log.emplace_back(key, UrlEscape(value));
  }
}

std::string SwiftrecRecord::Address(const std::string& logUrl) {
  const engine::TimeSpan ahead = ServerTime::Instance().GetServerTime(true) - Date::UtcNow();
  log.at(1).second = DateText(time + ahead);
  return AnalyticsUtils::AddDict2Uri(logUrl, log);
}

}  // namespace analytics
