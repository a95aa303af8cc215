/*
 * Passes the message of a failed condition to TSNLogger as an error.
 */
#include "foundation/Assertion.h"

#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"

void Assertion::Check(bool condition, std::string_view message) {
  if (!condition) TSNLogger::LogError(message);
}
