#include "foundation/Assertion.h"

#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"

int Assertion::Check(bool condition, std::string_view message) {
  if (condition) return Success;
  TSNLogger::LogError(message);
  return Fail;
}
