/*
 * Completes a list of names and values, makes a query of it and sends that by GET to the address
 * of a service setting. Both public calls go through Report and differ in the setting and in
 * whether the device is told. The result says only whether the needed values were there, since the
 * request runs on by itself and just logs its outcome.
 */
#include "spare/logs/AppsFlyerCustomSender.h"

#include <algorithm>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Codecs.h"
#include "foundation/TSNLogger.h"
#include "net/ServiceAddress.h"
#include "net/WebRequestHelper.h"
#include "platform/Profile.h"

using engine::TextPairs;

namespace analytics {

static Task<> Send(std::string address) {
  const auto [error, text] = co_await WebRequestHelper::Get(std::move(address), 15);
  TSNLogger::Log("AppsFlyerCustomSender.SendLog result : " + error.text);
}

// Ids with a digit are numbers of a store, and want an "id" before them.
static bool Report(const char* setting, const TextPairs& given, bool tellsDevice) {
  TextPairs values = given;
  // The caller's own entries of these names go out first, or they would stand twice beside the
  // fixed ones added below.
  std::erase_if(values, [](const auto& value) {
    return value.first == "pid" || value.first == "af_cost_model" || value.first == "af_cost_currency";
  });
  const auto has = [&](const char* name) {
    return std::ranges::find(values, name, &TextPairs::value_type::first) != values.end();
  };
  for (const char* name : {"appid", "af_siteid", "af_ad", "af_cost_value", "c"})
    if (!has(name)) {
      TSNLogger::Log(std::string("AppsFlyerCustomSender.ValidateParameters::paramters are invalid!!! (") + name + ")");
      return false;
    }
  values.insert(values.end(), {{"pid", "zandor"}, {"af_cost_model", "CPI"}, {"af_cost_currency", "USD"}});

  // Looked up after the insert above, which may move the entries and would leave an earlier
  // reference dangling.
  const std::string& app = std::ranges::find(values, "appid", &TextPairs::value_type::first)->second;
  const bool isNumber = std::ranges::any_of(app, [](unsigned char letter) { return std::isdigit(letter); });
  std::string query = (isNumber ? "id" : "") + engine::UrlEscape(app) + "?";
  if (tellsDevice) query += (isNumber ? "&advertising_id=" : "&idfa=") + engine::FormEscape(Profile::VID());
  for (const auto& [name, value] : values)
    if (name != "appid") query += "&" + name + "=" + engine::FormEscape(value);
  const std::string root = ServiceAddress(setting, "/");
  // Without an address or the leave to tell, nothing is sent and the result is still true.
  if (!root.empty() && AnalyticsHelper::MayTell()) Send(root + query).Forget();
  return true;
}

bool AppsFlyerCustomSender::SendCPImpressionEvent(const TextPairs& values) {
  return Report("AttributionImpressionUrl", values, true);
}
bool AppsFlyerCustomSender::SendCPClickEvent(const TextPairs& values) {
  return Report("AttributionClickUrl", values, false);
}

}  // namespace analytics
