/*
 * Asks the studio's service what a thousand views of one ad type may earn at most on this platform
 * and in this locale. The query is lowercased, enciphered and appended to the address. A missing
 * address, a failed request and an answer that is no number all end as nullopt, so a caller has
 * one case to handle.
 */
#include "analytics/AdRevenueCap.h"

#include <fmt/format.h>

#include "engine/data/Text.h"
#include "foundation/TSNLogger.h"
#include "net/EncipheredRequest.h"
#include "net/ServiceAddress.h"
#include "net/WebRequestHelper.h"
#include "platform/NativeInterface.h"
#include "platform/PlatformContext.h"

namespace analytics {

static std::string_view PlatformName() {
  switch (PlatformContext::storeType()) {
    case StoreType::AppleStore: return "ios";
    case StoreType::GoogleStore: return "android";
    case StoreType::AmazonStore: return "amazon";
    default: return "none";
  }
}

Task<std::optional<double>> GetECPMCap(std::string adType) {
  const std::string url = ServiceAddress("RevenueCapUrl", "/api/v1/ecpm_cap?data=");
  if (url.empty()) co_return std::nullopt;
  // On Google's store "BANNER" gives a text that begins "platform=android&adtype=banner&geo=".
  const std::string query = engine::LowerCase(
      fmt::format("platform={}&adtype={}&geo={}", PlatformName(), adType, NativeInterface::GetCurrentLocaleID()));
  TSNLogger::Log("GetECPMCap params " + query);

  const auto [error, text] = co_await WebRequestHelper::Get(url + EncipheredRequest::Encipher(query), 10);
  if (!error.IsSuccess()) {
    TSNLogger::LogWarning("Failed to retrieve ECPMCap " + error.text);
    co_return std::nullopt;
  }
  const std::optional<double> cap = engine::ParseNumber(text);
  if (!cap) TSNLogger::LogWarning("Failed to parse ECPMCap response: " + text);
  co_return cap;
}

}  // namespace analytics
