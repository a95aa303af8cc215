#pragma once

#include <functional>

#include "foundation/Host.h"

// Saves the open level and makes it the one that is played next, without going there. `done` hears whether it was
// saved.
Task<> PlayWithCallback(std::function<void(bool)> done = {});
