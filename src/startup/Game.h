#pragma once

#include "engine/app/Application.h"

// The game as its window, its files and its services know it, with what stands before the first screen shows, in order:
// the one place where services learn who serves them here. The makers' programs begin with it.
engine::Program Game();

// The system's questions on cream paper in a wooden rim, with the garden's green.
void DressCards();
