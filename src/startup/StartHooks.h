#pragma once

#include <vector>

#include "engine/app/Application.h"

// What stands before the first screen shows, in order: the one place where services learn who serves them here.
std::vector<engine::StartHook> StartHooks();

// The system's questions on cream paper in a wooden rim, with the garden's green.
void DressCards();
