// Remote values: what the town was told of them.

#include "remote/RemoteConfigRecords.h"
#include "tools/town/Service.h"

namespace town {

static FetchResponse GetConfig(Visit& visit, const FetchRequest& request) {
  // Checked first, so a request without the header gets no values and leaves no note.
  if (visit.request.Header("apikey").empty()) return {.result = "failure", .reason = "there is no apikey"};
  visit.note = request.platform;
  FetchResponse response{.result = "success"};
  // Sends everything told, whatever the request asks for. With nothing told, the result is still
  // "success", with an empty list.
  for (const auto& [name, value] : visit.told) response.data.push_back({name, value});
  return response;
}

extern const Service values{
    .name = "values",
    .settings = {"remoteconfig.url"},
    .words = {{"NAME={\"version\":\"2700.0.0\"}", "a value that the studio sets from afar, such as StoreUpdate"}},
    .rows = {{"POST", "/getConfig", Json<GetConfig>}}};

}  // namespace town
