#pragma once

#include <source_location>
#include <string>
#include <string_view>

namespace engine {

// The text of the exception that is being handled.
std::string CaughtText();
// The same behind the name of the operation that it ended, for a log. It counts.
std::string CaughtLine(std::source_location where);
// Writes that line.
void LogCaught(std::source_location where);
// How many failures were caught since the start; tests compare it.
int CaughtCount();

// The host layer's own warnings go to the log, or to what a game puts in its place.
void Warn(std::string_view line);
void WarnThrough(void (*write)(std::string_view line));

}  // namespace engine

// Closes a function-try-block: the failure is written by the nearest LogCaught and the caller gets the value.
#define FAILS_WITH(...)                         \
  catch (...) {                                 \
    LogCaught(std::source_location::current()); \
    return __VA_ARGS__;                         \
  }
