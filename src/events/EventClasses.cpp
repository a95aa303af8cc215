#include "events/EventClasses.h"

void RegisterEvents() {}
