/*
 * Fetches the list of suggested versions from a web service and keeps it in the object once it has
 * entries, so that later calls answer without the network.
 */
#include "spare/updates/TSNServerVersionSuggestionsGetter.h"

#include "config/Configuration.h"
#include "engine/data/Json.h"
#include "net/ServiceAddress.h"
#include "net/WebRequestHelper.h"
#include "platform/PlatformContext.h"

Task<VersionSuggestions> TSNServerVersionSuggestionsGetter::Get(float timeoutSeconds) {
  if (!cache_.empty()) co_return cache_;
  const bool isTest = co_await Configuration::GetAsync("UseStoreUpdateTestServer", false);
  const std::string address =
      ServiceAddress(isTest ? "StoreUpdateTestUrl" : "StoreUpdateUrl", "/api/storeupdate/" + PlatformContext::AppID());
  const auto [error, list] = co_await WebRequestHelper::Get(address, timeoutSeconds);
  // A failed request or an empty body leaves the cache as it was, and the next call asks again.
  if (error.IsSuccess() && !list.empty()) cache_ = engine::FromJsonText<VersionSuggestions>(list);
  co_return cache_;
}
