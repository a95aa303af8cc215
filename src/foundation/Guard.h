#pragma once

#include "engine/core/Guard.h"

// What an operation without a result of its own answers: that it came to its end, or that it did not.
namespace TSNConstants {
inline constexpr int Success = 999999999;
inline constexpr int Fail = -999999999;
// An operation that takes more seconds than this is worth a warning.
inline constexpr float ExecThreshold = 10;
}  // namespace TSNConstants
using TSNConstants::Fail;
using TSNConstants::Success;

// Where FAILS_WITH writes what it caught: the nearest LogCaught outwards from the operation's own namespace. The game
// and all namespaces without one of their own write a warning to TSNLogger.
void LogCaught(std::source_location where);

// The platform writes an error that the crash reporter gets together with the exception.
namespace platform {
void LogCaught(std::source_location where);
}
