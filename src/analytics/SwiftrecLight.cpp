/*
 * Sends critical events to the event log by a request of their own, without the queue of
 * SwiftrecDispatcher. Start listens to the logger and posts each event to the World, where
 * SendCriticalLog decides whether it may go, counts repeats, builds the fields and starts the
 * request. The table of repeats and the subscription both belong to the current World.
 */
#include "analytics/SwiftrecLight.h"

#include <map>

#include "analytics/AnalyticsHelper.h"
#include "analytics/AnalyticsUtils.h"
#include "engine/data/Codecs.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "foundation/TSNLogger.h"
#include "net/ServiceAddress.h"
#include "net/WebRequestHelper.h"
#include "platform/ApplicationUtil.h"
#include "platform/NativeInterface.h"
#include "platform/Platform.h"
#include "platform/Profile.h"

using analytics::AnalyticsUtils;
using engine::Date;
using engine::UrlEscape;

// The account as it is stored: that counts before anybody has logged in, too.
static std::string UserId() try {
  const engine::Json account = engine::Json::Parse(engine::Preferences::GetText("VANTOR_LOGIN_INFO"));
  const engine::Json* id = account.Find("userId");
  return id ? id->AsText() : "";
} catch (const engine::JsonError&) {
  // A stored account that cannot be parsed counts as none, and SendCriticalLog then sends nothing.
  return "";
}

static engine::TextPairs FieldsOf(const std::string& userId, const std::vector<std::string>& parameters) {
  const engine::DeviceFacts& device = engine::Device::Current().facts;
  const std::string version = UrlEscape(Profile::CurrentVersion());
  const auto truth = [](bool isTrue) { return isTrue ? "true" : "false"; };
  engine::TextPairs fields{{"event", "critical"},
                           {"logdate", UrlEscape(Date::UtcNow().Text("yyyy-MM-dd HH:mm:ss") + " GMT")},
                           {"a", PlatformContext::AppID()},
                           {"b", UrlEscape(NativeInterface::GetBundleIdentifier())},
                           {"vid", "empty"},
                           {"v", version},
                           {"dv", version},
                           {"o", UrlEscape(device.system)},
                           {"d", UrlEscape(device.model)},
                           {"iv", UrlEscape(Profile::InstallVersion() + Profile::InstallPrefix())},
                           {"vantor_id", UrlEscape(userId)},
                           {"agreed_ad_targeting", truth(Platform::IsTargetingAdsAgreed())},
                           {"agreed_tos", truth(Platform::IsTOSAgreed())},
                           {"log_guid", engine::NewGuid()},
                           {"platform", ApplicationUtil::IsRuntimeAndroid() ? "ANDROID" : "LINUX"}};
  // Numbered from 1: the parameters "load" and "42" become v1=load and v2=42, beside the plain "v"
  // that holds the version.
  for (std::size_t i = 0; i < parameters.size(); ++i)
    fields.emplace_back("v" + std::to_string(i + 1), UrlEscape(parameters[i]));
  return fields;
}

static Task<> Send(engine::TextPairs fields) {
  const std::string root = ServiceAddress("EventLogUrl", "/");
  if (root.empty()) co_return;
  co_await WebRequestHelper::Get(AnalyticsUtils::AddDict2Uri(root, fields), 3);
}

void SwiftrecLight::SendCriticalLog(const std::vector<std::string>& eventParameters) {
  struct Repeats {
    Date first;
    int count = 1;
  };
  struct Told : std::map<std::vector<std::string>, Repeats> {};
  constexpr double span = 5;
  const std::string userId = UserId();
  // Stands before the table is touched, so an event that is held back does not count as the first
  // of its kind.
  if (userId.empty() || !AnalyticsHelper::MayTell()) return;
  engine::TextPairs fields = FieldsOf(userId, eventParameters);
  auto& told = World::Current().Own<Told>();
  // The first of its kind goes out at once. With the same parameters at 0, 1, 3 and 6 seconds,
  // those at 1 and 3 are only counted, and the one at 6 goes out with a duplicate_count of 4,
  // which includes the first. The span runs from the first event and repeats do not extend it.
  // Counted repeats are told only when another one comes after the span.
  const auto [found, isNew] = told.try_emplace(eventParameters, Repeats{Date::UtcNow()});
  if (!isNew) {
    ++found->second.count;
    if ((Date::UtcNow() - found->second.first).TotalSeconds() < span) return;
    // The count must be read before the entry is erased. After that the same parameters are new
    // again.
    fields.emplace_back("duplicate_count", std::to_string(found->second.count));
    told.erase(found);
  }
  Send(std::move(fields)).Forget();
}

void SwiftrecLight::Start() {
  struct Listening {
    int number = TSNLogger::OnCritical.Add([](const std::vector<std::string>& parameters) {
      // The parameters are copied because the posted call runs later, when the list that the
      // reference names may be gone.
      World::Current().Post([parameters] { SendCriticalLog(parameters); });
    });
    // Ends the subscription together with its owner, so the logger keeps no callback beyond it.
    ~Listening() { TSNLogger::OnCritical.Remove(number); }
  };
  World::Current().Own<Listening>();
}
