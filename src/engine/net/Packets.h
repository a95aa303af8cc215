#pragma once

#include <string>

#include "engine/core/Coroutine.h"

// Protocols that need one packet there and one back. Names are looked up beside the main thread; real seconds.
namespace engine {

// Milliseconds until a host echoes; -1 when it does not.
Task<int> Ping(std::string host, float timeout);
// The first packet that comes back, or an empty text.
Task<std::string> AskByPacket(std::string host, int port, std::string question, float timeout);

}  // namespace engine
