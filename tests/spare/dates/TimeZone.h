#pragma once

#include <cstdlib>
#include <ctime>

// Where the player lives, as long as this does.
struct TimeZone {
  explicit TimeZone(const char* name) {
    setenv("TZ", name, true);
    tzset();
  }
  ~TimeZone() {
    unsetenv("TZ");
    tzset();
  }
};
