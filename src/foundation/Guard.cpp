/*
 * Writes the exception being handled to TSNLogger, as a warning or, for the platform, as an error.
 */
#include "foundation/Guard.h"

#include "foundation/TSNLogger.h"

void LogCaught(std::source_location where) { TSNLogger::LogWarning(engine::CaughtLine(where)); }

void platform::LogCaught(std::source_location where) {
  const std::string line = engine::CaughtLine(where);
  try {
    // Throws the current exception again to learn its type. Outside a catch block this would end
    // the program.
    throw;
  } catch (const std::exception& exception) {
    TSNLogger::LogError(exception, line);
  } catch (...) {
    TSNLogger::LogError(line);
  }
}
