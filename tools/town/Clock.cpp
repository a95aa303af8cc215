// The time server, which tells what time it is and nothing else.

#include "tools/town/Service.h"

namespace town {

static Reply TellTime(Visit& visit) { return {.body = visit.now.Text("yyyyMMddHHmmss")}; }

extern const Service clock{
    .name = "clock", .settings = {"TimeServiceUrl"}, .rows = {{"GET", "/api/time.php", TellTime}}};

}  // namespace town
