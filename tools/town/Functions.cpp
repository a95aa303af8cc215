// The functions that the game calls in the cloud: its own, and those that all games share.

#include "net/ServerTime.h"
#include "tools/town/Service.h"

namespace town {

static TimeReply GetTime(Visit& visit) {
  visit.note = visit.request.Query("bundleId");
  return {.now = visit.now.UnixMilliseconds(), .diff = 0};
}

// The game only asks whether there is anybody.
static Reply Enter(Visit&) { return {}; }

extern const Service functions{.name = "functions",
                               .settings = {"FunctionGatewayUrl", "GameFunctionsUrl", "DatabaseUrl"},
                               .rows = {{"GET", "/getTime", Json<GetTime>}, {"GET", "/entry", Enter}}};

}  // namespace town
