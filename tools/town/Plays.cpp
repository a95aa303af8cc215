// Hears how the automatic player's plays ended.

#include "tools/town/Service.h"

namespace town {

static Reply WriteDown(Visit& visit) {
  for (const char* part : {"RunGroup", "LevelIndex", "EndResult", "UsedMoveCount", "InitialMoveCount", "ExecutionTime"})
    visit.note += (visit.note.empty() ? "" : " ") + visit.request.Query(part);
  // Nothing tells how many values there are: the first one missing or empty ends the list, so v3
  // is not read when v2 is empty.
  for (int i = 1; !visit.request.Query("v" + std::to_string(i)).empty(); ++i)
    visit.note += " " + visit.request.Query("v" + std::to_string(i));
  return {};
}

extern const Service plays{.name = "plays", .settings = {"SolverLogUrl"}, .rows = {{"GET", "/log.xlg", WriteDown}}};

}  // namespace town
