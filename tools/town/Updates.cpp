// Which newer versions the studio suggests: the list that it was told, `--tell
// updates.list='[{"version":"2700.0.0"}]'`.

#include "tools/town/Service.h"

namespace town {

static Reply TellList(Visit& visit) {
  const auto list = visit.told.find("list");
  return {.body = list == visit.told.end() ? "[]" : list->second};
}

extern const Service updates{
    .name = "updates", .settings = {"StoreUpdateUrl", "StoreUpdateTestUrl"}, .rows = {{"GET", "*", TellList}}};

}  // namespace town
