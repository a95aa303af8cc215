#pragma once

#include <string>

#include "foundation/Host.h"
#include "team/DBResult.h"

// What the player does with teams, from whichever screen: each act asks the service once, says what went wrong, reports
// what worked, and answers whether it did.
namespace TeamActs {

// Also for whoever has no team.
Task<bool> Rename(std::string name);

}  // namespace TeamActs
