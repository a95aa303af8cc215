#pragma once

#include "foundation/Host.h"

// Where the path ends and from which level on the champions league is open. The studio moves both, with each season;
// the last answer holds until the next one, over restarts too.
namespace PathEnd {

// Lets the path end where it is known to.
void Start();
// Asks the studio once the season that it spoke of is over.
Task<> Refresh();
// Nothing while the studio names none.
std::optional<int> LeagueOpensAt();

}  // namespace PathEnd
