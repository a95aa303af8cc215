// Which newer versions the studio suggests: the list that it was told.

#include "tools/town/Service.h"

namespace town {

static Reply TellList(Visit& visit) { return {.body = visit.Told("list", "[]")}; }

extern const Service updates{
    .name = "updates",
    .settings = {"StoreUpdateUrl", "StoreUpdateTestUrl"},
    .words = {{"list=[{\"version\":\"2700.0.0\"}]", "the newer versions that the studio suggests"}},
    .rows = {{"GET", "*", TellList}}};

}  // namespace town
