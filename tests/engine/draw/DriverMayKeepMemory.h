#pragma once

#if __has_feature(address_sanitizer)
#include <sanitizer/lsan_interface.h>
#endif

// The graphics driver keeps some memory for itself. As long as this lives, nobody looks for leaks.
struct [[maybe_unused]] DriverMayKeepMemory {
#if __has_feature(address_sanitizer)
  __lsan::ScopedDisabler disabler;
#endif
};
