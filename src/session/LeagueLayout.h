#pragma once

#include "session/Course.h"

// Screens round a level that stand in the table twice: the champions league may give them another layout.
inline const char* InLeague(const char* league, const char* usual) {
  return Course::Current().isLeague ? league : usual;
}
