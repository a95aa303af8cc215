/*
 * Reads the weekday afresh from the engine's clock on each call.
 */
#include "rewards/CollectionSystem.h"

#include "engine/data/Date.h"

int CollectionSystem::GetDayOfWeek() { return engine::Date::Now().DayOfWeek(); }
