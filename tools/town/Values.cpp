// Remote values: what the town was told of them, `--tell values.StoreUpdate='{"version": "2700.0.0"}'`.

#include "remote/RemoteConfigRecords.h"
#include "tools/town/Service.h"

namespace town {

static FetchResponse GetConfig(Visit& visit, const FetchRequest& request) {
  if (visit.request.Header("apikey").empty()) return {.result = "failure", .reason = "there is no apikey"};
  visit.note = request.platform;
  FetchResponse response{.result = "success"};
  for (const auto& [name, value] : visit.told) response.data.push_back({name, value});
  return response;
}

extern const Service values{
    .name = "values", .settings = {"remoteconfig.url"}, .rows = {{"POST", "/getConfig", Json<GetConfig>}}};

}  // namespace town
